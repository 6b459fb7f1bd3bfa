/*
 * Tells `Component.ReportContact` which of the three contact methods to call on a running
 * component.
 */
namespace Engine;

public enum ContactChange
{
    Enter,
    Stay,
    Exit,
}
