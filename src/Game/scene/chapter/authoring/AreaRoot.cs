namespace MORV.SceneExt;

/// <summary>The marked places of a map, laid out in a scene by its designer.</summary>
public sealed class AreaRoot : Component
{
    private readonly AreaRootData _Script = new();

    public AreaRootData script => _Script;

    public override void VisitStored(StoredVisitor fields)
    {
        base.VisitStored(fields);
        LaidOutText.Visit(fields, _Script.Serialize, _Script.DeSerialize);
    }
}
