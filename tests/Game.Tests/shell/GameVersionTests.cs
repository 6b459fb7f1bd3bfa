/*
 * Checks how version texts are parsed, increased and compared. The comparison yields two separate
 * answers: whether a new package is needed and whether new bundles are.
 */
using GameUpdate;

namespace Game.Tests.Shell;

public sealed class GameVersionTests
{
    /// <summary>
    /// The mark f is accepted at either end and written last, and line breaks are dropped. Fewer
    /// than four parts give zero instead of an error.
    /// </summary>
    [Theory]
    [InlineData("1.2.3.4", "1.2.3.4")]
    [InlineData("f1.2.3.4", "1.2.3.4f")]
    [InlineData("1.2.3.4f\r\n", "1.2.3.4f")]
    [InlineData("1.2.3", "0.0.0.0")]
    [InlineData("", "0.0.0.0")]
    public void A_version_has_four_numbers_or_is_zero(string text, string version) =>
        Assert.Equal(version, GameVersion.Create(text).ToString(true));

    [Fact]
    public void A_version_can_be_increased_and_turned_into_one_number()
    {
        // Four parts with one that is no number do throw, unlike a text with too few parts.
        Assert.Throws<FormatException>(() => GameVersion.Create("1.2.x.4"));
        var version = GameVersion.Create("1.2.3.9999");
        Assert.Equal("1.2.4.0", (++version).ToString());
        // Each of the last three numbers takes four decimal digits: 1, 0002, 0004, 0000. That is
        // why 9999 plus one carries into the third number.
        Assert.Equal(1000200040000, version.decimalValue);
    }

    [Theory]
    [InlineData("1.2.9.9", "1.3.0.0", true, true)]
    [InlineData("1.2.0.0", "1.2.5.0", false, true)]
    [InlineData("1.2.0.5", "1.2.0.4", false, false)]
    [InlineData("1.2.0.5", "1.2.0.4f", false, true)]
    [InlineData("1.2.0.5f", "1.2.0.5f", false, false)]
    [InlineData("1.2.0.5", "1.2.0.5f", false, true)]
    public void A_change_of_the_first_two_numbers_needs_a_package_and_a_marked_version_must_be_matched(
        string current, string remote, bool package, bool bundles)
    {
        var (from, to) = (GameVersion.Create(current), GameVersion.Create(remote));
        Assert.Equal((package, bundles), (VersionManager.IsNeedUpdateApk(from, to), VersionManager.IsNeedUpdateRes(from, to)));
    }
}
