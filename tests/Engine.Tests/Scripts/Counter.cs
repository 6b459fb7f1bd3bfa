/*
 * Gives the script tests a class to use from Lua. The constructor puts each new counter into the
 * static list Made, so C# code can reach an object that a script has just created as Made[^1].
 * Made is shared by the whole test process and keeps its counters alive until it is emptied, which
 * matters to tests that measure memory. Add and Take both change Value, but only Add raises
 * Changed.
 */
using System.Numerics;
using System.Reflection;
using System.Text;

[assembly: Engine.ForScripts(typeof(StringBuilder), Only = "Length")]

namespace Engine.Tests;

[ForScripts]
public enum Mood
{
    /// <summary>
    /// No member is zero, so default(Mood) has no name; a counter starts as Merry through its
    /// property initializer.
    /// </summary>
    Calm = 1,
    Merry = 5,
}

/// <summary>Has a member of every kind that scripts can use.</summary>
[ForScripts]
public class Counter
{
    public delegate int Weigher(string name, long id);

    public const string Kind = "plain";
    public const double Step = 0.5;

    public static readonly List<Counter> Made = [];

    public int Value;

    public Counter(int value = 3)
    {
        Value = value;
        Made.Add(this);
    }

    public event Action<int>? Changed;

    public static string Label { get; set; } = "zero";

    public string? Name { get; set; }

    public long Id { get; set; }

    public Mood Mood { get; set; } = Mood.Merry;

    public Vector3 Place { get; set; }

    public byte[]? Bytes { get; set; }

    public Action? Ended { get; set; }

    public Weigher? Weigh { get; set; }

    public object? Anything { get; set; }

    [FastForScripts] public double Speed { get; set; }

    [NotForScripts] public int Secret { get; set; }

    /// <summary>
    /// An empty list gives null, because MaxBy has nothing to return for a reference type.
    /// </summary>
    public static Counter Largest(List<Counter> counters) => counters.MaxBy(static c => c.Value)!;

    public static int Sum(params int[] numbers) => numbers.Sum();

    public static UiButton AddButton(SceneObject to) => to.Add<UiButton>();

    public static void Forget() => Made.Clear();

    public static int Places(params object?[] values) => values.Length;

    public Counter Add(int more)
    {
        Value += more;
        Changed?.Invoke(Value);
        return this;
    }

    /// <summary>Returns what is left. Scripts get two results, this and `taken`.</summary>
    public int Take(int wanted, out int taken, bool all = false)
    {
        // Must be worked out before Value shrinks, as the next line subtracts it. With Value 5,
        // wanting 8 takes 5 and leaves 0, and wanting 2 leaves 3. With all set, wanted is ignored.
        taken = all ? Value : Math.Min(wanted, Value);
        return Value -= taken;
    }

    public static string Join(string text) => text ?? "";

    public static int Measure(string text) => text.Length;

    public static int MeasureAfter(string text, Action before)
    {
        // Runs before the first use of text, so whatever the callback does happens between passing
        // text and reading it.
        before();
        return text.Length;
    }

    /// <summary>
    /// Join("a", 1, null) gives "a+1+", since null becomes an empty piece. In C#, a call with one
    /// string picks the other overload.
    /// </summary>
    public static string Join(string first, params object?[] others) => string.Join('+', others.Prepend(first));

    /// <summary>
    /// Builds a new object array whatever the element type was, and leaves the given list in its
    /// order.
    /// </summary>
    public static Array Turned(Array list) => list.Cast<object?>().Reverse().ToArray();

    [FastForScripts] public byte Low(short number) => (byte)number;

    [NotForScripts] public virtual int Hide() => Value;

    public string Describe(string text) => text + Value;

    /// <summary>
    /// Adds before formatting: with Value 3, the number 4 gives "#7", while the text "4" in the
    /// overload above gives "43".
    /// </summary>
    public string Describe(int number) => "#" + (number + Value);

    public string Describe(float number) => $"{number:F1}";

    public string Describe(string text, int number, bool loud = false) => $"{text}{number}{(loud ? "!" : "")}";

    public void Break() => throw new InvalidOperationException("the spring broke");

    /// <summary>
    /// The message about the lid is only in InnerException; the outer exception has a general one.
    /// </summary>
    public static void MakeBroken() => throw new TargetInvocationException(new InvalidOperationException("the lid broke"));

    /// <summary>
    /// Zero times is allowed and only negative counts throw. Value 2, by 1.5 and times 3 give 9.
    /// </summary>
    [FastForScripts]
    public double Scale(double by, int times) =>
        times < 0 ? throw new ArgumentException("no such times") : Value * by * times;

    [FastForScripts] public string Greet(string name) => "你好，" + name;
}

/// <summary>Scripts see it as a <see cref="Counter"/>.</summary>
public sealed class QuietCounter : Counter;

/// <summary>Has a single instance. Scripts can use it, but not create another one.</summary>
[ForScripts(Name = "TheCounter")]
public sealed class OnlyCounter : Counter
{
    /// <summary>
    /// Creating the instance runs Counter's constructor, so it has Value 3 and enters Made too.
    /// </summary>
    public static OnlyCounter Instance { get; } = new();

    public override int Hide() => 0;
}
