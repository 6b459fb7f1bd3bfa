/*
 * Writes three small tables to a temporary folder, makes a buff from them and checks how it
 * changes two traits that start at 100.
 */
using SampleServer;

namespace Game.Tests.Server;

public sealed class ServerBuffTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("buffs").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// StructType 1 takes two numbers after the trait's id and 2 takes three, so the list reads
    /// 43;0;4000, 94;1022;0;9 and 17;1000;50. Trait 17 changes by 1000 of 10000 plus 50: 100 + 10 +
    /// 50 = 160, or 40 where the benefit is not 1.
    /// </summary>
    [Theory]
    [InlineData("1", "43;0;4000;94;1022;0;9;17;1000;50", 160, 4100)]
    [InlineData("2", "43;0;4000;94;1022;0;9;17;1000;50", 40, -3900)]
    [InlineData("-", "17;1000;50", 40, 100)]
    [InlineData("1", "-", 100, 100)]
    public void A_buff_changes_all_traits_that_it_lists(string benefit, string list, int critical, int reduction)
    {
        Write("AttributeTmp", "ID  StructType\n17  1\n43  1\n94  2\n");
        Write("SkillBuffBase", $"ID  IsBenefit  State\n1  {benefit}  65\n");
        Write("SkillBuff", $"ID  Odd  Time  Args\n1001  10000  1000  {list}\n");
        var buff = Buff.Make(new DesignTables(folder), 1, 1001, null!, 0)!;
        Assert.Equal((critical, reduction), (buff.Change(Trait.Critical, 100), buff.Change(Trait.DamageReductionRatio, 100)));
    }

    private void Write(string table, string text) => File.WriteAllText(Path.Combine(folder, table + ".txt"), text);
}
