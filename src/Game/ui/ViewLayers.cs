/*
 * Gives the canvases of `ViewTree` their sorting orders: the enum's number is cast to int and set
 * as the canvas's `SortingOrder`.
 */
namespace com.game.uiBase;

/// <summary>The sorting orders of the interface's layers.</summary>
[ForScripts]
public enum ViewLayers
{
    MainBaseLayer = 0,
    FirstBaseLayer = 10,
    SecondBaseLayer = 20,
    ThirdBaseLayer = 30,
    AlertBaseLayer = 40,
    QuickTipsBaseLayer = 50,
    MaskLoadingBaseLayer = 60,
    SysAlertgBaseLayer = 70,
    GuideBaseLayer = 30010,
    ImportantEntityBaseLayer = 30011,
}
