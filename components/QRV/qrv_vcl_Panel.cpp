/*
 * Fits a panel's height to its direct children.
 */
#include "qrv_vcl_Panel.h"

#include "qrv_FormUtils.h"

void Tqrv_vcl_Panel::SetNeededHeight(int ABorderWidth)
{
    // Cancels the border added below: without visible children the height is 0.
    int Bottom = -ABorderWidth;
    for (const QWidget *Control : GetChildControls(this, /*ARecursive=*/false))
        if (!Control->isHidden())
            Bottom = std::max(Bottom, GetControlBottom(Control));
    resize(width(), Bottom + ABorderWidth);
}
