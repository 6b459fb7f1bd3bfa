/*
 * Gives tests a component whose stored members refer inside and outside its object, and notes
 * Speed in OnCreate to show whether stored values arrive before that callback.
 */
namespace Engine.Tests.Scene;

internal sealed partial class Holder : Component
{
    [Stored] public SceneObject? Hand;
    [Stored] public SceneObject? Outside;
    [Stored] public List<SceneObject>? Parts;
    [Stored] public Settings? Record;
    [Stored] public Sprite? Picture;

    [Stored] public float Speed { get; set; }

    public float SpeedAtCreation { get; private set; }

    protected override void OnCreate() => SpeedAtCreation = Speed;
}

[Stored]
internal sealed partial class Settings
{
    [Stored] public string? Label;
}
