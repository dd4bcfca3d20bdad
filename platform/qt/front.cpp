#include "platform/qt/front.h"

#include <xcb/xcb.h>

#include <QGuiApplication>
#include <QWidget>
#include <cstdlib>
#include <cstring>
#include <memory>

namespace platform {

void AskForFront(const QWidget& window) {
  const auto* x11 = qGuiApp->nativeInterface<QNativeInterface::QX11Application>();
  if (!x11 || !x11->connection()) return;  // without an X server the toolkit's own request is all there is
  constexpr char kActivate[] = "_NET_ACTIVE_WINDOW";
  xcb_connection_t* const server = x11->connection();
  const auto question = xcb_intern_atom(server, false, std::strlen(kActivate), kActivate);
  const std::unique_ptr<xcb_intern_atom_reply_t, decltype(&std::free)> atom(xcb_intern_atom_reply(server, question, nullptr), std::free);
  if (!atom) return;
  xcb_client_message_event_t request = {};
  request.response_type = XCB_CLIENT_MESSAGE;
  request.format = 32;
  request.window = window.winId();
  request.type = atom->atom;
  request.data.data32[0] = 2;  // for the user, as a task bar does
  xcb_send_event(server, false, xcb_setup_roots_iterator(xcb_get_setup(server)).data->root,
                 XCB_EVENT_MASK_SUBSTRUCTURE_REDIRECT | XCB_EVENT_MASK_SUBSTRUCTURE_NOTIFY, reinterpret_cast<const char*>(&request));
  xcb_flush(server);
}

}  // namespace platform
