// The canvas on a QPainter, and the one way in which the suite draws its texts
#pragma once
#include <QPainter>
#include <QStringView>

#include "platform/canvas.h"

namespace platform {

// Draws on `painter`, in its coordinates, as long as both live. A pixel of the screen is `dots` dots of the device: dotted
// pens and hatches look the same on paper.
std::unique_ptr<Canvas> MakeCanvas(QPainter& painter, double dots = 1);

// Each character stands in its own cell, `font.width` wide, a full-width one in two: columns are right with any installed
// font. `Face::Proportional` runs as its font does. Both know the user-defined characters. Colour: the painter's pen.
void DrawCells(QPainter& painter, QPointF topLeft, QStringView text, const Font& font);
double WidthOf(QStringView text, const Font& font);
QString FamilyOf(Face face);  // the installed font that stands for it

}  // namespace platform
