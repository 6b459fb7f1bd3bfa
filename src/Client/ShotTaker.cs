using System.Globalization;
using Engine;

namespace Client;

/// <summary>Saves a picture every second and closes the window after the last one. For runs without a display.</summary>
internal sealed class ShotTaker : Component
{
    private string folder = "";

    public void Begin(string into, float seconds)
    {
        folder = into;
        Directory.CreateDirectory(folder);
        StartRoutine(Take(Math.Max((int)seconds, 1)));
    }

    private IEnumerator<Wait> Take(int count)
    {
        // All names have the same number of digits, so that they sort in order.
        var digits = "D" + Math.Max(count.ToString(CultureInfo.InvariantCulture).Length, 2);
        for (var i = 1; i <= count; i++)
        {
            yield return Wait.RealSeconds(1);
            Screenshot.Save(Path.Combine(folder, i.ToString(digits, CultureInfo.InvariantCulture) + ".png"));
        }
        yield return Wait.NextFrame;
        GameWindow.AskToClose();
    }
}
