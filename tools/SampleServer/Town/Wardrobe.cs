using Client;

namespace SampleServer;

/// <summary>What people wear, by the numbers of the client's models, skins and materials.</summary>
internal static class Wardrobe
{
    /// <summary>The first row of the table `TransferType`. Heroes without a row raise no dust and run without a sound.</summary>
    public const int FirstRank = 1;

    private const int Person = 1001;
    private const int Cloth = 1001;

    public static p_fashion_style Swordsman => new()
    {
        model_id = Person,
        body_skin = 1001,
        body_mat = Cloth,
        back_skin = 1301,
        back_mat = Cloth,
        weapon_skin = 1101,
        weapon_mat = Cloth,
        transfer_type = FirstRank,
    };

    public static p_fashion_style Sorceress => new()
    {
        model_id = Person,
        body_skin = 1003,
        body_mat = Cloth,
        weapon_skin = 1102,
        weapon_mat = Cloth,
        transfer_type = FirstRank,
    };

    public static p_fashion_style Fisher => new()
    {
        model_id = Person,
        body_skin = 1002,
        body_mat = Cloth,
        head_skin = 1201,
        head_mat = Cloth,
    };

    public static p_fashion_style Granny => new() { model_id = 4002, body_skin = 4002, body_mat = Cloth };
}
