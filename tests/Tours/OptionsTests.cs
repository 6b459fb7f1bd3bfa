/*
 * Expects Options.Read to return null for an empty, unparsable or missing value.
 */
namespace Tours;

public sealed class OptionsTests
{
    [Theory]
    [InlineData("--data", "")]
    [InlineData("--seconds", "x")]
    [InlineData("--data")]
    public void Options_without_a_sound_value_show_the_usage(params string[] options) => Assert.Null(Client.Options.Read(options));
}
