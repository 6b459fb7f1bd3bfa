/// <summary>The looks of people that the server changes.</summary>
public sealed class NpcModel : BaseModel<NpcModel>
{
    // Gap: hears of their new clothes.
}
