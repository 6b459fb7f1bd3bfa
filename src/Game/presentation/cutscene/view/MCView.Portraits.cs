namespace DAruviva;

/// <summary>The speaker's portrait, if the interface has a place for it.</summary>
public sealed partial class MCView
{
    private MCModelView? modelView;
    private (int Id, SceneObject? Model) deltaModel;

    /// <summary>Sets the template for portraits, and shows the present speaker.</summary>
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
