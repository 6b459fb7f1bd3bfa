/*
 * Keeps one copy per model id under "ModelParent" and switches between them by activating one and
 * hiding the others. SetModel finds the model id in "Char" first, then in "Hero".
 */
namespace DAruviva;

/// <summary>Shows one figure at a time, placed as its row of "Char" says. Each model is created once.</summary>
public sealed class MCModelView : Component
{
    private readonly Dictionary<int, SceneObject> modelDic = [];
    private Dictionary<int, ConfigSerDataChar> sizeDic = [];
    private SceneObject parent = null!;

    public void SetModel(int charID, SceneObject? model)
    {
        // Without an id or a model the present figure stays visible.
        if (charID == 0 || !model.Exists()) return;
        var id = ConfigHelper<ConfigSerDataChar>.Default.Find(charID)?.ModelId
            ?? ConfigHelper<ConfigSerDataHero>.Default.Find(charID)?.ModelId ?? 0;
        foreach (var other in modelDic.Values) other.Active = false;
        if (!modelDic.TryGetValue(id, out var figure)) modelDic[id] = figure = model.Copy(parent);
        figure.Active = true;
        GameLayer.SetLayer(figure, GameLayer.UIModel, recursive: true);
        // The reset comes before the placing, so a figure without a complete row stands in the
        // neutral pose.
        EngineUtils.Reset(figure);
        if (sizeDic.TryGetValue(id, out var row) && row is { NpcPos.Length: 3, NpcRotate.Length: 3, NpcScale.Length: 3 })
        {
            (figure.LocalPosition, figure.LocalAngles, figure.LocalScale) =
                (Util.Float3ToVector3(row.NpcPos), Util.Float3ToVector3(row.NpcRotate), Util.Float3ToVector3(row.NpcScale));
        }
        if (figure.GetBelow<Animator>() is { } animator) animator.SetLayerWeight(animator.FindLayer(MovieExcute.StoryLayer), 1);
    }

    protected override void OnCreate()
    {
        parent = Object.FindAnywhere("ModelParent")!;
        // Several rows may share a model, and duplicate keys would throw; the first row therefore
        // decides the placing for all of them.
        sizeDic = ConfigHelper<ConfigSerDataChar>.Default.DistinctBy(static row => row.ModelId)
            .ToDictionary(static row => row.ModelId);
    }
}
