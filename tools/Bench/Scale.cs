using Engine;

namespace Bench;

/// <summary>The members that both script hosts call. The engine's host calls them in its general and in its fast way.</summary>
[ForScripts]
public sealed class Scale
{
    private double weight = 2;
    private int letters;

    public double Weight
    {
        get => weight;
        set => weight = value;
    }

    [FastForScripts]
    public double FastWeight
    {
        get => weight;
        set => weight = value;
    }

    public double Add(double left, double right) => left + right * weight;

    [FastForScripts] public double FastAdd(double left, double right) => left + right * weight;

    public void Label(string text) => letters += text.Length;

    [FastForScripts] public void FastLabel(string text) => letters += text.Length;
}
