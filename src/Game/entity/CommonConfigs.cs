/*
 * Gives typed access to the settings in the table "Common". The properties go through Get, which
 * creates one Values object when needed; its field initializers read all their keys at once and
 * replace faulty entries with defaults. The public Get methods look a key up in the table at each
 * call and throw if it is missing or malformed. Values is built on these same methods and wraps
 * them in Read, which catches and logs those faults.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>
/// Single values that designers tune, from the table "Common". They are read at the first use; all errors in the table are
/// reported then, and a faulty value counts as 0.
/// </summary>
public static class CommonConfigs
{
    /// <summary>
    /// Registers a callback that drops the values, so that the next property read parses the table
    /// again. The field is there to run Join with the static initializers, before "values" can be
    /// used.
    /// </summary>
    private static readonly bool resets = GameReset.Join(static () => values = null);
    private static Values? values;

    public static int Damage_C => Get().Damage_C;
    public static int Damage_C1 => Get().Damage_C1;
    public static int Damage_C2 => Get().Damage_C2;
    public static int Damage_A => Get().Damage_A;
    public static int Damage_C3 => Get().Damage_C3;
    public static float ComboHitTime => Get().ComboHitTime;
    public static float ArmorRecoverTime => Get().ArmorRecoverTime;
    public static int PerSecondReduceTired => Get().PerSecondReduceTired;
    public static Vector3 ShakeV => Get().ShakeV;
    public static Vector3 ShakeH => Get().ShakeH;
    public static float FireFightDist => Get().FireFightDist;
    public static int FightBuffLimit => Get().FightBuffLimit;
    /// <summary>
    /// The array is handed out as it is stored, not copied: a caller that writes to it changes the
    /// setting for everyone until the next reset. The same holds for the other lists.
    /// </summary>
    public static int[] SkillBtnOpenLevelLimit => Get().SkillBtnOpenLevelLimit;
    public static int[] SkillBtnAutoLevelLimit => Get().SkillBtnAutoLevelLimit;
    public static float NotArticuloVolume => Get().NotArticuloVolume;
    public static float NotRoleUseSkillVolume => Get().NotRoleUseSkillVolume;
    public static int AttackSoundMax => Get().AttackSoundMax;
    public static int[] DropPopHudGoods => Get().DropPopHudGoods;
    public static int DragonRobotCopyId => Get().DragonRobotCopyId;
    public static int[] CreateRoleFightMakeIds => Get().CreateRoleFightMakeIds;
    public static int[] CreateRoleFightAI_1 => Get().CreateRoleFightAI_1;
    public static int[] CreateRoleFightAI_2 => Get().CreateRoleFightAI_2;
    public static int[] CreateRoleFightAI_3 => Get().CreateRoleFightAI_3;
    public static int[] Fight_DeadHitBack => Get().Fight_DeadHitBack;
    public static int[] Fight_JuniorSpecial_DeadHitBack => Get().Fight_JuniorSpecial_DeadHitBack;
    public static int Fight_JuniorSpecial_DeadHitBack_HitStrength => Get().Fight_JuniorSpecial_DeadHitBack_HitStrength;
    public static Vector3 Fight_JuniorSpecial_DeadHitBack_Point => Get().Fight_JuniorSpecial_DeadHitBack_Point;
    public static int FootmarkMax => Get().FootmarkMax;

    /// <summary>
    /// Throws a KeyNotFoundException, FormatException or OverflowException instead of giving 0 like
    /// the properties.
    /// </summary>
    public static int GetInt(string name) => ParseInt(GetString(name));

    /// <summary>Reads three thousandths: "1500;0;-200" is (1.5, 0, -0.2).</summary>
    public static Vector3 GetVector3(string name) =>
        GetIntArray(name) is [var x, var y, var z, ..]
            ? new Vector3(x, y, z) / Constants.UnitOfDistance
            : throw new FormatException("Three numbers are needed.");

    /// <summary>
    /// "3;5" gives 3 and 5, and an empty text gives an empty array. One bad part fails the whole
    /// list, and so does a semicolon at the end, since the part after it is empty.
    /// </summary>
    public static int[] GetIntArray(string name) =>
        GetString(name) is { Length: > 0 } text ? Array.ConvertAll(text.Split(';'), ParseInt) : [];

    /// <summary>
    /// A missing row and a row without a value both throw; an empty text is returned as it is.
    /// </summary>
    public static string GetString(string name) =>
        ConfigHelper<ConfigSerDataCommon>.Default[name]?.Value ?? throw new KeyNotFoundException("The key is missing.");

    /// <summary>The skills on a hero's four buttons.</summary>
    public static int[] GetSkillOpenList(int heroType) =>
        GetIntArray("SkillBtnOpen_" + heroType.ToString(CultureInfo.InvariantCulture));

    /// <summary>
    /// While the constructor runs, "values" is still null. The methods that Values calls must
    /// therefore not use the properties, or Get would start over without end.
    /// </summary>
    private static Values Get() => values ??= new Values();

    /// <summary>
    /// Allows a sign but no blanks or group separators, and reads the same under every system
    /// language.
    /// </summary>
    private static int ParseInt(string text) => int.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);

    /// <summary>
    /// A snapshot of the table. A new setting needs a field here and a property above.
    /// </summary>
    private sealed class Values
    {
        /// <summary>
        /// The keys are the table's own names and may differ from the field's, as here.
        /// </summary>
        public readonly int Damage_C = Read(GetInt, "C");
        public readonly int Damage_C1 = Read(GetInt, "C1");
        public readonly int Damage_C2 = Read(GetInt, "C2");
        public readonly int Damage_A = Read(GetInt, "A");
        public readonly int Damage_C3 = Read(GetInt, "C3");
        /// <summary>
        /// Divided after Read, so a faulty entry stays 0.
        /// </summary>
        public readonly float ComboHitTime = Read(GetInt, "combo_hit_time") / Constants.UnitOfTime;
        /// <summary>
        /// Unlike the time above, this is the table's number without a division.
        /// </summary>
        public readonly float ArmorRecoverTime = Read(GetInt, "armor_recover_time");
        public readonly int PerSecondReduceTired = Read(GetInt, "tired_reduce_value");
        /// <summary>
        /// Goes through GetVector3, so the table's numbers are divided by the unit of distance.
        /// </summary>
        public readonly Vector3 ShakeV = Read(GetVector3, "ShakeV");
        public readonly Vector3 ShakeH = Read(GetVector3, "ShakeH");
        public readonly float FireFightDist = Read(GetInt, "FireFightDist");
        public readonly int FightBuffLimit = Read(GetInt, "FightBuffLimit");
        public readonly int[] SkillBtnOpenLevelLimit = ReadList("SkillBtnOpenLevelLimit");
        public readonly int[] SkillBtnAutoLevelLimit = ReadList("SkillBtnAutoLevelLimit");
        public readonly float NotArticuloVolume = Read(GetInt, "FightSound_NotArticuloVolume") / Constants.UnitOfPercent;
        public readonly float NotRoleUseSkillVolume = Read(GetInt, "FightSound_NotRoleUseSkillVolume") / Constants.UnitOfPercent;
        public readonly int AttackSoundMax = Read(GetInt, "FightSound_AttackSoundMax");
        public readonly int[] DropPopHudGoods = ReadList("DropPopHudGoods");
        public readonly int DragonRobotCopyId = Read(GetInt, "DragonRobotCopyId");
        public readonly int[] CreateRoleFightMakeIds = ReadList("CreateRoleFightMakeIds");
        public readonly int[] CreateRoleFightAI_1 = ReadList("CreateRoleFightAI_1");
        public readonly int[] CreateRoleFightAI_2 = ReadList("CreateRoleFightAI_2");
        public readonly int[] CreateRoleFightAI_3 = ReadList("CreateRoleFightAI_3");
        public readonly int[] Fight_DeadHitBack = ReadList("Fight_DeadHitBack");
        public readonly int[] Fight_JuniorSpecial_DeadHitBack = ReadList("Fight_JuniorSpecial_DeadHitBack");
        public readonly int Fight_JuniorSpecial_DeadHitBack_HitStrength =
            Read(GetInt, "Fight_JuniorSpecial_DeadHitBack_HitStrength");
        public readonly Vector3 Fight_JuniorSpecial_DeadHitBack_Point = Read(GetVector3, "Fight_JuniorSpecial_DeadHitBack_Point");
        public readonly int FootmarkMax = Read(GetInt, "FootmarkMax");

        /// <summary>
        /// Read gives null for a faulty list; the empty array spares callers a null check.
        /// </summary>
        private static int[] ReadList(string key) => Read(GetIntArray, key) ?? [];

        /// <summary>
        /// Reads one key on its own, so that a fault in it doesn't keep the other fields from being
        /// read. Exceptions of other types pass through; "values" then stays null and the next
        /// access tries again.
        /// </summary>
        private static T Read<T>(Func<string, T> read, string key)
        {
            try
            {
                return read(key);
            }
            catch (Exception fault) when (fault is FormatException or OverflowException or KeyNotFoundException)
            {
                GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "Common配置\"{0}\"有错: {1}", key, fault.Message);
                // 0 for numbers, a zero vector, and null for arrays, which ReadList replaces.
                return default!;
            }
        }
    }
}
