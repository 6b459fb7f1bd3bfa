namespace Pack.Tables;

/// <summary>An asset that a table asks for: its bundle, perhaps with "#" and the object in it, and where it is named.</summary>
internal readonly record struct NamedAsset(string Address, string Place)
{
    /// <summary>
    /// The columns that name assets; "*" stands for the value. Lists marked ":1" or ":2" hold pairs, of which that value is meant.
    /// </summary>
    private const string Columns = """
        prefab/model/*                         Char.ModelId Hero.ModelId Hero.RideModelId Hero.CreateModelId Servant.ModelId Figure.BodyPreset
        prefab/model/*                         LookPhase.BodyPreset LookPhase.PartBodyPreset StoryFightRole.BodyPreset TransferType.ModelId
        prefab/model/*                         TransferClothes.ModelId Talisman.PartModelId DropMonster.DropTemplate
        prefab/model/skin/s_*                  Char.BodySkinId Char.WeaponSkinId Hero.BodySkinId Hero.WeaponSkinId Hero.CreateWeaponId
        prefab/model/skin/s_*                  Equip.WeaponSkin Servant.BodySkinId Servant.WeaponSkinId TransferClothes.BodySkinId
        prefab/model/skin/s_*                  TransferClothes.WeaponSkinId TransferType.BodySkinId TransferType.WeaponSkinId Figure.BodySkin
        prefab/model/skin/s_*                  Figure.HeadSkin Figure.BackSkin Figure.WeaponSkin LookPhase.BodySkin LookPhase.HeadSkin
        prefab/model/skin/s_*                  LookPhase.BackSkin LookPhase.WeaponSkin StoryFightRole.BodySkin StoryFightRole.WeaponSkin
        prefab/model/material/m_*              Char.BodyMatId Char.WeaponMatId Hero.BodyMatId Hero.WeaponMatId Equip.WeaponMaterial
        prefab/model/material/m_*              Servant.BodyMatId Servant.WeaponMatId TransferClothes.BodyMatId TransferClothes.WeaponMatId
        prefab/model/material/m_*              TransferType.BodyMatId TransferType.WeaponMatId Figure.BodyMaterial Figure.WeaponMaterial
        prefab/model/material/m_*              LookPhase.BodyMaterial LookPhase.HeadMaterial LookPhase.BackMaterial LookPhase.WeaponMaterial
        prefab/model/material/m_*              StoryFightRole.BodyMaterial Billboard.HeroTexture Billboard.DefaultTexture
        prefab/effect/*                        EntityBorn.BornEffectId EntityDie.BornEffectId SkillInfo.EffectIds SkillInfo.BuffEffectIds
        prefab/effect/*                        SkillBuffBase.Effect DropDisplay.Effect DropDisplay.ModelEffect Char.BreakBleedEffect:1
        prefab/effect/*                        Hero.CreateSkillEffectId Hero.CreateBgEffectId Hero.CreateStageEffectId TransferType.SoleDust
        prefab/effect/*                        Char.Effect:2 Equip.Effect:2 Figure.Effect:2 LookPhase.Effect:2 TransferType.Effect:2
        prefab/effect/*                        Talisman.Effect:2 Talisman.PartEffect:2
        music/*                                Audio.Path
        scenes/*                               Scene.SceneName
        ui/textures/loading/pic_loading_*      LoadingPic.Pic
        ui/textures/pvploading/*               FightType.MonsterPic
        """;

    private static readonly Dictionary<(string Table, string Column), (string Address, int First, int Step)> Known = Read();

    /// <summary>What the values of a cell name; 0, -1 and empty ones name nothing.</summary>
    public static IEnumerable<NamedAsset> In(string table, string column, string[] values, string place)
    {
        if (!Known.TryGetValue((table, column), out var known)) yield break;
        for (var i = known.First; i < values.Length; i += known.Step)
            if (values[i] is not ("" or "0" or "-1")) yield return new NamedAsset(known.Address.Replace("*", values[i].ToLowerInvariant()), place);
    }

    private static Dictionary<(string, string), (string, int, int)> Read()
    {
        var known = new Dictionary<(string, string), (string, int, int)>();
        foreach (var line in Columns.Split('\n'))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            foreach (var word in words[1..])
            {
                var parts = word.Split('.', ':');
                known[(parts[0], parts[1])] = parts.Length > 2 ? (words[0], parts[2] == "2" ? 1 : 0, 2) : (words[0], 0, 1);
            }
        }
        return known;
    }
}
