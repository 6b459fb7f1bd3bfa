using GameData;

namespace Client;

/// <summary>What somebody looks like: a model and what it wears, by the numbers of the tables; 0 is nothing.</summary>
internal sealed record Look(int Model, params (int Skin, int Material)[] Parts)
{
    public static Look Of(p_fashion_style style) => new(style.model_id, (style.body_skin, style.body_mat),
        (style.head_skin, style.head_mat), (style.back_skin, style.back_mat), (style.weapon_skin, style.weapon_mat));

    public static Look Of(ConfigSerDataChar row) =>
        new(row.ModelId, (row.BodySkinId, row.BodyMatId.FirstOrDefault()), (row.WeaponSkinId, row.WeaponMatId));
}
