namespace DAruviva;

/// <summary>The speaker's portrait, for interfaces that have a place for it.</summary>
public sealed partial class MCView
{
    private MCModelView? modelView;
    private (int Id, SceneObject? Model) deltaModel;

    /// <summary>Takes the place for portraits. Who speaks already is shown at once.</summary>
    public void OnLoadModelView(Template asset)
    {
        modelView = asset.Copy().Add<MCModelView>();
        modelView.SetModel(deltaModel.Id, deltaModel.Model);
    }

    protected override void OnDestroy() => modelView.IfExists()?.Object.Destroy();

    private void ShowPortrait(int id, SceneObject? model)
    {
        deltaModel = (id, model);
        modelView.IfExists()?.SetModel(id, model);
    }
}
