/*
 * Builds a LookData from a style, a scene record or script data, and applies it to the data of a
 * new entity or to an existing entity. A style's own ids come first; then either a special figure
 * replaces them all, or Dress lays transfer, clothes, weapon, weapon fashion and talisman over
 * them in that order. Meanwhile the effects gather in one list of point and effect pairs, which is
 * converted to an array by point at the end. Models of higher quality are chosen only when the
 * look is applied, and their ids are written into the LookData itself.
 */
using System.Globalization;

namespace MORV.EntityExt;

/// <summary>
/// Finds the look of a character from its kind, its transformations and its clothes. Later ones override earlier ones
/// for the parts that they define.
/// </summary>
public sealed class LookManager : Singleton<LookManager>
{
    /// <summary>
    /// The numbers 0, 1 and 2 form the second half of the key that Choose looks up, so reordering
    /// the members would break the match with the table.
    /// </summary>
    private enum HighModelType
    {
        Model,
        Skin,
        Mat,
    }

    /// <summary>A special model hides all clothes.</summary>
    public LookData GetLookDataByFashion(p_fashion_style style, long roleId)
    {
        var look = new LookData
        {
            modelId = style.model_id,
            bodySkinId = style.body_skin,
            bodyMatId = style.body_mat,
            headSkinId = style.head_skin,
            headMatId = style.head_mat,
            backSkinId = style.back_skin,
            backMatId = style.back_mat,
            weaponSkinId = style.weapon_skin,
            weaponMatId = style.weapon_mat,
        };
        // Pairs lie end to end, and a later pair for the same point wins, so the order in which
        // sources add theirs is their priority.
        var effects = new List<int>();
        // The choice depends on the id alone: if the figure has no row, Dress isn't tried, and the
        // style's own ids remain without effects.
        if (style.special_figure > 0) ApplyFigure(look, style.special_figure, effects);
        else Dress(look, style, roleId, effects);
        look.effects = ConvertEffectArr([.. effects]);
        return look;
    }

    /// <summary>
    /// The record's id is passed as the role id, which decides whether the talisman must have
    /// reached its phase.
    /// </summary>
    public LookData GetLookDataBySceneLua(SceneLuaToCs record) => GetLookDataByFashion(new p_fashion_style
    {
        model_id = record.modelId,
        special_figure = record.figureId,
        fashion_id = record.fashionId,
        fashion_level = record.fashionLevel,
        fashion_weapon_id = record.fashionWeaponId,
        fashion_weapon_level = record.fashionWeaponLevel,
        talisman_id = record.talismanId,
        talisman_level = record.talismanLevel,
        weapon_id = record.weaponId,
        body_skin = record.bodySkin,
        body_mat = record.bodyMat,
        head_skin = record.headSkin,
        head_mat = record.headMat,
        back_skin = record.backSkin,
        back_mat = record.backMat,
        weapon_skin = record.weaponSkin,
        weapon_mat = record.weaponMat,
        transfer_type = record.transferTypeStyle,
    }, record.id);

    /// <summary>Copies the look from a script's data.</summary>
    public LookData GetLookDataByDataForLua(LookDataForLua data) => new()
    {
        modelId = data.modelId,
        bodySkinId = data.bodySkinId,
        bodyMatId = data.bodyMatId,
        headSkinId = data.headSkinId,
        headMatId = data.headMatId,
        backSkinId = data.backSkinId,
        backMatId = data.backMatId,
        weaponSkinId = data.weaponSkinId,
        weaponMatId = data.weaponMatId,
        effects = ConvertEffectArr(data.effects),
    };

    /// <summary>
    /// Returns null without script data. The flag for high models must be copied here, as the
    /// conversion from script data leaves it false.
    /// </summary>
    public LookData? GetLookDataByUIModelData(UIModelData data)
    {
        if (data.lookDataForLua is not { } given) return null;
        var look = GetLookDataByDataForLua(given);
        look.isHighModel = data.isHighModel;
        return look;
    }

    /// <summary>Sets the look for an entity that isn't created yet.</summary>
    public void SetEntityDataFashion(EntityData data, LookData look)
    {
        // Must come before the copying, or the entity would be created with the usual ids.
        ChooseHighModels(look);
        data.modelId = look.modelId;
        (data.bodySkinId, data.bodyMatId) = (look.bodySkinId, look.bodyMatId);
        (data.weaponSkinId, data.weaponMatId) = (look.weaponSkinId, look.weaponMatId);
        (data.headdressSkinId, data.headdressMatId) = (look.headSkinId, look.headMatId);
        (data.backdressSkinId, data.backdressMatId) = (look.backSkinId, look.backMatId);
        (data.modelEffect, data.SoleDustId) = (look.effects, look.soleDustId);
        (data.footmark, data.DFMode) = (look.footmark, look.dfMode);
    }

    /// <summary>Changes the look of an existing entity, but only the parts that differ.</summary>
    public void SetEntityFashion(EntityBase entity, LookData look)
    {
        // Must come before the comparison: entity data filled by SetEntityDataFashion holds the
        // exchanged model id, so comparing the usual one would replace a model that hasn't
        // changed.
        ChooseHighModels(look);
        if (entity.entityData.modelId == look.modelId)
        {
            entity.SetBody(look.bodySkinId, look.bodyMatId);
            entity.SetWeapon(look.weaponSkinId, look.weaponMatId);
            entity.SetHeaddress(look.headSkinId, look.headMatId);
            entity.SetBackdress(look.backSkinId, look.backMatId);
            entity.SetFashionEffect(look.effects);
            // Stored for when the effects of other players are switched off and on.
            entity.entityData.modelEffect = look.effects;
        }
        else
        {
            entity.SetModel(look.modelId, look.bodySkinId, look.bodyMatId, look.weaponSkinId, look.weaponMatId, look.headSkinId,
                look.headMatId, look.backSkinId, look.backMatId, look.effects);
        }
        entity.InitDustAndFootmark(look.dfMode, look.soleDustId, look.footmark);
    }

    /// <summary>Converts pairs of a point and an effect to an array with one effect for each point.</summary>
    public static int[]? ConvertEffectArr(int[]? pairs)
    {
        // For example, the pairs 2, 501, 0, 300, 2, 777 have 2 as their highest point and give the
        // array 300, 0, 777: point 1 has no effect, and the later pair wins at point 2.
        if (pairs is not { Length: > 0 }) return null;
        // Starting at -1 gives an empty array if no point is valid. A single number left over at
        // the end is ignored by both loops.
        var last = -1;
        for (var i = 0; i + 1 < pairs.Length; i += 2) last = Math.Max(last, pairs[i]);
        var effects = new int[last + 1];
        for (var i = 0; i + 1 < pairs.Length; i += 2)
            if (pairs[i] >= 0) effects[pairs[i]] = pairs[i + 1];
        return effects;
    }

    /// <summary>
    /// Convert.ToInt32 accepts the various number types that a script may supply; it rounds
    /// fractions and throws if a value doesn't fit into an int.
    /// </summary>
    public static int[]? ConvertEffectArr(LuaTable? pairs) => ConvertEffectArr(pairs is null ? null
        : Array.ConvertAll(pairs.ToArray(), static value => Convert.ToInt32(value, CultureInfo.InvariantCulture)));

    /// <summary>Talismans of other players are shown only from a certain phase on.</summary>
    public bool IsShowTalisman(int talismanId, int talismanLevel, long roleId)
    {
        if (talismanId <= 0) return false;
        // Role id 0 counts like the player's own: the talisman is shown at any level, without a
        // look at the tables.
        if (roleId == 0 || roleId == Global.Instance.roleId) return true;
        // For others both rows must exist. With a ShowPhase of 3, a level in phase 2 hides the
        // talisman and one in phase 3 shows it.
        return EntityManager.GetTalismanConfig(talismanId) is { } talisman
            && ConfigHelper<ConfigSerDataTalismanLevel>.Default[talismanLevel] is { } level && level.Phase >= talisman.ShowPhase;
    }

    private static void ApplyFigure(LookData look, int figureId, List<int> effects)
    {
        if (EntityManager.GetFigure(figureId) is not { } figure) return;
        // Assigns directly instead of through Replace, so a 0 or negative cell also overwrites the
        // style's id.
        look.modelId = figure.BodyPreset;
        (look.bodySkinId, look.bodyMatId) = (figure.BodySkin, figure.BodyMaterial);
        (look.headSkinId, look.headMatId) = (figure.HeadSkin, figure.HeadMaterial);
        (look.backSkinId, look.backMatId) = (figure.BackSkin, figure.BackMaterial);
        (look.weaponSkinId, look.weaponMatId) = (figure.WeaponSkin, figure.WeaponMaterial);
        effects.AddRange(figure.Effect ?? []);
    }

    private void Dress(LookData look, p_fashion_style style, long roleId, List<int> effects)
    {
        if (style.transfer_type > 0 && TransferManager.Instance.GetConfigTransferType(style.transfer_type) is { } transfer)
        {
            Replace(ref look.modelId, transfer.ModelId);
            Replace(ref look.bodySkinId, transfer.BodySkinId);
            Replace(ref look.bodyMatId, transfer.BodyMatId);
            Replace(ref look.weaponSkinId, transfer.WeaponSkinId);
            Replace(ref look.weaponMatId, transfer.WeaponMatId);
            // Dust follows the rule of Replace, but the mode and footmark after it are copied as
            // they are. No later step changes these three.
            Replace(ref look.soleDustId, transfer.SoleDust);
            (look.dfMode, look.footmark) = (transfer.DFMode, transfer.Footmark);
            effects.AddRange(transfer.Effect ?? []);
        }
        if (FindPhase(style.fashion_id, style.fashion_level) is { } clothes)
        {
            Replace(ref look.modelId, clothes.BodyPreset);
            Replace(ref look.bodySkinId, clothes.BodySkin);
            Replace(ref look.bodyMatId, clothes.BodyMaterial);
            Replace(ref look.headSkinId, clothes.HeadSkin);
            Replace(ref look.headMatId, clothes.HeadMaterial);
            Replace(ref look.backSkinId, clothes.BackSkin);
            Replace(ref look.backMatId, clothes.BackMaterial);
            effects.AddRange(clothes.Effect ?? []);
        }
        if (style.weapon_id > 0 && EntityManager.GetEquip(style.weapon_id) is { } weapon)
        {
            Replace(ref look.weaponSkinId, weapon.WeaponSkin);
            Replace(ref look.weaponMatId, weapon.WeaponMaterial);
            // A weapon fashion suppresses the effects of the real weapon by its id alone, even if
            // no phase is found for it below.
            if (style.fashion_weapon_id <= 0) effects.AddRange(weapon.Effect ?? []);
        }
        // Has to follow the real weapon, so that the fashion's mesh and material win.
        if (FindPhase(style.fashion_weapon_id, style.fashion_weapon_level) is { } shownWeapon)
        {
            Replace(ref look.weaponSkinId, shownWeapon.WeaponSkin);
            Replace(ref look.weaponMatId, shownWeapon.WeaponMaterial);
            effects.AddRange(shownWeapon.Effect ?? []);
        }
        // The player's own talisman passes this check without its row being looked up, so the row
        // can still be null here.
        if (IsShowTalisman(style.talisman_id, style.talisman_level, roleId))
            effects.AddRange(EntityManager.GetTalismanConfig(style.talisman_id)?.Effect ?? []);
    }

    /// <summary>A negative cell keeps the present part, 0 removes it.</summary>
    private static void Replace(ref int id, int cell)
    {
        // A body id of 100 that meets the cells -1, 205 and 0 in turn stays 100, becomes 205 and
        // ends as 0.
        if (cell >= 0) id = cell;
    }

    /// <summary>
    /// The level isn't part of the row's key: it is first turned into a phase, and id and phase
    /// then find the row. Null means that the layer is skipped.
    /// </summary>
    private static ConfigSerDataLookPhase? FindPhase(int lookId, int level) =>
        lookId > 0 ? EntityManager.GetLookPhase(lookId, LuaDataManager.Instance.GetLookPhase(lookId, level)) : null;

    private static void ChooseHighModels(LookData look)
    {
        if (!look.isHighModel || GameSettingManager.Instance.GetHighModelLevel() <= 0) return;
        Choose(ref look.modelId, HighModelType.Model);
        Choose(ref look.bodySkinId, HighModelType.Skin);
        Choose(ref look.headSkinId, HighModelType.Skin);
        Choose(ref look.backSkinId, HighModelType.Skin);
        Choose(ref look.weaponSkinId, HighModelType.Skin);
        Choose(ref look.bodyMatId, HighModelType.Mat);
        Choose(ref look.headMatId, HighModelType.Mat);
        Choose(ref look.backMatId, HighModelType.Mat);
        Choose(ref look.weaponMatId, HighModelType.Mat);
    }

    private static void Choose(ref int id, HighModelType type)
    {
        // The type keeps equal ids of different kinds apart: mesh 1200 has the key 1200,1 and
        // material 1200 the key 1200,2. Without a row the usual id stays.
        var key = string.Create(CultureInfo.InvariantCulture, $"{id},{(int)type}");
        if (ConfigHelper<ConfigSerDataHighModel>.Default.Find(key) is { } row) id = row.HighModelId;
    }
}
