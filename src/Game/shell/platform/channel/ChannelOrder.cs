/// <summary>A purchase of the player. Prices are in whole units of the currency.</summary>
public sealed record ChannelOrder(
    string GoodsId,
    string GoodsName,
    string GameOrderId,
    string Extras,
    double Price)
{
    public string GoodsDescription => GoodsName;

    public string Quantifier => "个";

    public string CallbackUrl => "";

    public double Amount => Price;

    public int Count => 1;
}
