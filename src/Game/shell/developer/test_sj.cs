/// <summary>A trial of the drops of a fight, to be stepped through in a debugger.</summary>
public sealed class test_sj
{
    public void t()
    {
        // Gap: with one seed the drops of 47 monsters are rolled in order, and the seed after each is kept beside the totals.
    }
}
