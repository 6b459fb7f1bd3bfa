using System.Globalization;

namespace MORV.EntityExt;

/// <summary>Numbers that all formulas share. Times are in milliseconds, ratios in ten-thousandths.</summary>
public static class ComputeConfigs
{
    /// <summary>Separates the parts of a formula's cell.</summary>
    public const char SeparatorChars = ';';

    private const string TableName = "FightFormulaCommon";

    private static readonly bool resets = GameReset.Join(static () => (Initialized, PVPBalance_I_GlobalEffectRatio) = (false, 0));

    public static bool Initialized { get; private set; }

    /// <summary>
    /// An invincible target takes damage all the same if the corrections of attacker and target add up to this.
    /// </summary>
    public static int GodThreshold { get; private set; }

    /// <summary>The share of an attack that always gets through the defence.</summary>
    public static int Coefficient_Phy { get; private set; }

    public static int Coefficient_Magic { get; private set; }

    /// <summary>
    /// Damage between players grows with time: the start, the interval, the growth at each interval, and the present value.
    /// </summary>
    public static int PVPBalance_StartTime { get; private set; }

    public static int PVPBalance_Interval { get; private set; }

    public static int PVPBalance_GlobalEffectRatio { get; private set; }

    public static int PVPBalance_I_GlobalEffectRatio { get; set; }

    public static void Initialize()
    {
        if (Initialized) return;
        using (var rows = new ConfigSerCsv<ConfigSerDataFightFormulaCommon>(TableName, true))
        {
            GodThreshold = Read(1);
            Coefficient_Phy = Read(2);
            Coefficient_Magic = Read(3);
            PVPBalance_StartTime = Read(1001);
            PVPBalance_Interval = Read(1002);
            PVPBalance_GlobalEffectRatio = Read(1003);

            int Read(int id) => int.TryParse((rows[id] ?? throw new InvalidDataException($"{TableName}[{id}]")).Value,
                NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value) ? value : 0;
        }
        Initialized = true;
        ConfigManager.Instance.RemoveConfigText(TableName);
    }
}
