using Engine;

namespace Bench;

/// <summary>What both script hosts call: the same members on the general road and, for ours, on the fast one.</summary>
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
