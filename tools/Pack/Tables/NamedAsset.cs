/*
 * Turns the values of table cells into the addresses of the assets they refer to. Read parses the
 * text in Columns once, when the static field Known is initialized, and In then looks up each
 * cell's table and column there. TableFile passes its cells to In while it reads rows, and
 * TablePacker adds further references, for icons and maps, that it builds itself.
 */
namespace Pack.Tables;

/// <summary>
/// An asset that a table refers to: its bundle, optionally with "#" and an object in it, and the place of the reference.
/// </summary>
internal readonly record struct NamedAsset(string Address, string Place)
{
    /// <summary>
    /// The columns that refer to assets; "*" stands for the value. Lists marked ":1" or ":2" hold pairs, of which the
    /// first or second value counts.
    /// </summary>
    private const string Columns = """
        prefab/model/*                    Char.ModelId Hero.ModelId Hero.RideModelId Hero.CreateModelId Servant.ModelId
        prefab/model/*                    Figure.BodyPreset LookPhase.BodyPreset LookPhase.PartBodyPreset
        prefab/model/*                    StoryFightRole.BodyPreset TransferType.ModelId TransferClothes.ModelId
        prefab/model/*                    Talisman.PartModelId DropMonster.DropTemplate
        prefab/model/skin/s_*             Char.BodySkinId Char.WeaponSkinId Hero.BodySkinId Hero.WeaponSkinId Hero.CreateWeaponId
        prefab/model/skin/s_*             Equip.WeaponSkin Servant.BodySkinId Servant.WeaponSkinId TransferClothes.BodySkinId
        prefab/model/skin/s_*             TransferClothes.WeaponSkinId TransferType.BodySkinId TransferType.WeaponSkinId
        prefab/model/skin/s_*             Figure.BodySkin Figure.HeadSkin Figure.BackSkin Figure.WeaponSkin LookPhase.BodySkin
        prefab/model/skin/s_*             LookPhase.HeadSkin LookPhase.BackSkin LookPhase.WeaponSkin StoryFightRole.BodySkin
        prefab/model/skin/s_*             StoryFightRole.WeaponSkin
        prefab/model/material/m_*         Char.BodyMatId Char.WeaponMatId Hero.BodyMatId Hero.WeaponMatId Equip.WeaponMaterial
        prefab/model/material/m_*         Servant.BodyMatId Servant.WeaponMatId TransferClothes.BodyMatId
        prefab/model/material/m_*         TransferClothes.WeaponMatId TransferType.BodyMatId TransferType.WeaponMatId
        prefab/model/material/m_*         Figure.BodyMaterial Figure.WeaponMaterial LookPhase.BodyMaterial LookPhase.HeadMaterial
        prefab/model/material/m_*         LookPhase.BackMaterial LookPhase.WeaponMaterial StoryFightRole.BodyMaterial
        prefab/model/material/m_*         Billboard.HeroTexture Billboard.DefaultTexture
        prefab/effect/*                   EntityBorn.BornEffectId EntityDie.BornEffectId SkillInfo.EffectIds
        prefab/effect/*                   SkillInfo.BuffEffectIds SkillBuffBase.Effect DropDisplay.Effect DropDisplay.ModelEffect
        prefab/effect/*                   Char.BreakBleedEffect:1 Hero.CreateSkillEffectId Hero.CreateBgEffectId
        prefab/effect/*                   Hero.CreateStageEffectId TransferType.SoleDust Char.Effect:2 Equip.Effect:2
        prefab/effect/*                   Figure.Effect:2 LookPhase.Effect:2 TransferType.Effect:2 Talisman.Effect:2
        prefab/effect/*                   Talisman.PartEffect:2 EntityStage.ShowStageEffect Hero.BreakBleedEffect:1
        prefab/effect/*                   Pet.BreakBleedEffect:1
        music/*                           Audio.Path
        scenes/*                          Scene.SceneName
        ui/textures/loading/pic_loading_* LoadingPic.Pic
        ui/textures/hero/*                Hero.Background Hero.Stage
        ui/textures/pvploading/*          FightType.MonsterPic
        config/config_aiconfs#AIConfs_*   AI.BTreeId
        config/config_chapterconfs#ChapterConfs_* FightMake.FightModel
        """;

    /// <summary>
    /// First is the index of the first value that counts and Step the distance to the next one. A
    /// column has a single address pattern here.
    /// </summary>
    private static readonly Dictionary<(string Table, string Column), (string Address, int First, int Step)> Known = Read();

    /// <summary>
    /// The names come without ":1" or ":2", which Read has turned into First and Step.
    /// </summary>
    public static IEnumerable<(string Table, string Column)> KnownColumns => Known.Keys;

    /// <summary>The assets to which the values of a cell refer; 0, -1 and empty values refer to none.</summary>
    public static IEnumerable<NamedAsset> In(string table, string column, string[] values, string place)
    {
        // A column that refers to no assets gives an empty sequence, so callers can pass any cell
        // without checking first.
        if (!Known.TryGetValue((table, column), out var known)) yield break;
        // With First 1 and Step 2, the values "7;a;8;b" give a and b; a last value without its
        // partner is not reached. Only the exact texts "", "0" and "-1" are skipped.
        for (var i = known.First; i < values.Length; i += known.Step)
            if (values[i] is not ("" or "0" or "-1"))
                yield return new NamedAsset(known.Address.Replace("*", values[i].ToLowerInvariant()), place);
    }

    private static Dictionary<(string, string), (string, int, int)> Read()
    {
        var known = new Dictionary<(string, string), (string, int, int)>();
        // Each line must have an address as its first word. A blank line would leave no words, and
        // the range below would throw while the type is being initialized.
        foreach (var line in Columns.Split('\n'))
        {
            // Several blanks align the columns of the text, so the empty entries between them must
            // go.
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            foreach (var word in words[1..])
            {
                // Both separators are split at once: "Char.Effect:2" becomes "Char", "Effect" and
                // "2", while "Audio.Path" has only two parts.
                var parts = word.Split('.', ':');
                // The mark ":2" gives First 1 and Step 2, ":1" gives 0 and 2, and no mark gives 0
                // and 1, which takes every value. If a column is listed again, the later line
                // replaces the earlier one without an error.
                known[(parts[0], parts[1])] = parts.Length > 2 ? (words[0], parts[2] == "2" ? 1 : 0, 2) : (words[0], 0, 1);
            }
        }
        return known;
    }
}
