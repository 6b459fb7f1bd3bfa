namespace Engine.Tests.Storage;

public sealed class ProcessClaimTests
{
    /// <summary>A running program stands for the files of a disk that has become read-only: neither can be written.</summary>
    [Fact]
    public void A_file_that_cannot_be_written_is_not_held_by_another_process()
    {
        using var claim = ProcessClaim.TryTake(Environment.ProcessPath!, alone: true);
        Assert.NotNull(claim);
    }
}
