using System.Globalization;

namespace com.game.uiBase;

/// <summary>Numbers shown as pictures.</summary>
public static partial class UtilsForUI
{
    /// <summary>The decimal digits, highest first. Those of a negative number are negative.</summary>
    public static int[] DataValueToArray(int value)
    {
        var count = 1;
        for (var rest = value / 10; rest != 0; rest /= 10) count++;
        var digits = new int[count];
        for (; count > 0; value /= 10) digits[--count] = value % 10;
        return digits;
    }

    /// <summary>
    /// Shows a number with one child for each digit; missing children are copied from a template. Surplus children stay as they
    /// are.
    /// </summary>
    public static void SetImageData(SceneObject unit, string imageName, string prefix, int number, SceneObject parent)
    {
        var digits = DataValueToArray(number);
        // Without children that were just destroyed.
        var places = parent.Children.ToArray().Where(static child => child.Exists()).ToList();
        while (places.Count < digits.Length) places.Add(AddChild(parent, unit.Copy(parent)));
        for (var i = 0; i < digits.Length; i++)
        {
            var image = places[i].FindAnywhere(imageName)!.Get<UiImage>();
            SpriteManager.Instance.SetImage(image, string.Create(CultureInfo.InvariantCulture, $"{prefix}{digits[i]}_cn"), true);
        }
    }
}
