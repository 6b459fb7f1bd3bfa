/// <summary>One leg of a way through several maps: where to walk in one of them.</summary>
public sealed class MoveInfo
{
    public int desMapId;
    public Vector3 desPos;
}
