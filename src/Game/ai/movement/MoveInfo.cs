/// <summary>One part of a path through several maps: the place to walk to in one of them.</summary>
public sealed class MoveInfo
{
    public int desMapId;
    public Vector3 desPos;
}
