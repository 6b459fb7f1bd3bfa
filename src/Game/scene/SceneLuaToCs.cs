/*
 * Holds what the city shows of a player, such as looks, team, pet and horse, as plain fields that
 * scripts fill. The three names pass through `PlainName.Of` whenever they are set. The copy
 * constructor names each field that it takes over, so a new field stays at its default in copies
 * until it is added there too.
 */
namespace MORV.SceneExt;

/// <summary>The scripts' record of a player of the city.</summary>
[ForScripts]
public sealed class SceneLuaToCs
{
    public long id;
    /// <summary>
    /// The setter stores the result of `PlainName.Of`, so the name read back may differ from the
    /// one written. The initial "" goes straight to the backing field.
    /// </summary>
    public string name { get; set => field = PlainName.Of(value); } = "";
    public int heroType;
    public int transferType;
    public int transferTypeStyle;
    public int sex;
    /// <summary>
    /// Starts at 1, so a record whose level was never set doesn't read as level 0.
    /// </summary>
    public int level = 1;
    public int figureId;
    public int fashionId;
    public int fashionLevel;
    public int fashionWeaponId;
    public int fashionWeaponLevel;
    public int talismanId;
    public int talismanLevel;
    public int weaponId;
    public int modelId;
    public int bodySkin;
    public int bodyMat;
    public int headSkin;
    public int headMat;
    public int backSkin;
    public int backMat;
    public int weaponSkin;
    public int weaponMat;
    public int state;
    public int vip;
    public int title_id;
    public int team_id;

    /// <summary>1 for the captain, 2 for a member.</summary>
    public int team_job;
    public int team_state;
    /// <summary>
    /// Text, unlike the numeric ids around it, and "0" until it is set.
    /// </summary>
    public string gang_id = "0";
    public string gang_name { get; set => field = PlainName.Of(value); } = "";
    public Vector3 pos;
    public int moveSpeedPeace;
    public int configId;
    /// <summary>
    /// Null until it is set. The copy constructor takes over the reference, so a record and its
    /// copy share one list, and a change through one shows in the other.
    /// </summary>
    public List<string>? addition;
    public int pet_type_id;
    public int pet_level;
    public string pet_name { get; set => field = PlainName.Of(value); } = "";
    public int horse_id;
    public int horse_team_distance;
    public int horse_audio_id;

    /// <summary>
    /// Needed beside the copy constructor, since C# supplies no parameterless constructor once
    /// another one is declared.
    /// </summary>
    public SceneLuaToCs() { }

    /// <summary>Copies the fields that other players see, without the rank in the guild and the stage of the class.</summary>
    public SceneLuaToCs(SceneLuaToCs target)
    {
        (id, configId, name, pos, addition) = (target.id, target.configId, target.name, target.pos, target.addition);
        (sex, level) = (target.sex, target.level);
        (fashionId, fashionLevel) = (target.fashionId, target.fashionLevel);
        (fashionWeaponId, fashionWeaponLevel) = (target.fashionWeaponId, target.fashionWeaponLevel);
        (weaponId, modelId) = (target.weaponId, target.modelId);
        (bodySkin, bodyMat, headSkin, headMat) = (target.bodySkin, target.bodyMat, target.headSkin, target.headMat);
        (backSkin, backMat, weaponSkin, weaponMat) = (target.backSkin, target.backMat, target.weaponSkin, target.weaponMat);
        (state, vip, title_id) = (target.state, target.vip, target.title_id);
        (team_id, team_job, team_state) = (target.team_id, target.team_job, target.team_state);
        (pet_type_id, pet_level, pet_name) = (target.pet_type_id, target.pet_level, target.pet_name);
        (horse_id, horse_team_distance, horse_audio_id) = (target.horse_id, target.horse_team_distance, target.horse_audio_id);
    }
}
