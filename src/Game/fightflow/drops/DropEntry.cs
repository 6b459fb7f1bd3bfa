/// <summary>An item on the ground, or falling to it. Exactly one of `Goods`, `Equip` and `Gem` is set.</summary>
public sealed record DropEntry(Vector3 StartPoint, Vector3 EndPoint, ConfigSerDataDropMonster? DropMonster,
    ConfigSerDataGoods? Goods, ConfigSerDataEquip? Equip, ConfigSerDataGem? Gem, int Count)
{
    public string Name => Goods?.Name ?? Equip?.Name ?? Gem?.Name ?? "";

    public int ModelId => DropMonster?.DropTemplate ?? 0;

    public int Quality => Goods?.Quality ?? Equip?.Quality ?? Gem?.Quality ?? 1;
}
