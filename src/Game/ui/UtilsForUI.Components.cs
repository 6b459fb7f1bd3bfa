using Engine;

namespace com.game.uiBase;

/// <summary>Scripts name a class of components by a key. A widget's keys stand here beside the others.</summary>
public static partial class UtilsForUI
{
    private static readonly Dictionary<string, Func<SceneObject, Component>> Addable = new()
    {
        ["Text"] = Add<UiText>,
        ["DontDestroyOnLoad"] = Add<DontDestoryOnLoad>,
        ["Canvas"] = Add<Canvas>,
        ["UiLayoutElement"] = Add<UiLayoutElement>,
        ["UiToggleGroup"] = Add<UiToggleGroup>,
        // Some elements bring theirs, and an object has one at most.
        ["UiRect"] = static to => to.GetOrAdd<UiRect>(),
        ["Image"] = Add<UiImage>,
        ["UiRaycaster"] = Add<UiRaycaster>,
        ["GuideTargetMonitor"] = Add<GuideTargetMonitor>,
        ["Camera"] = Add<Camera>,
        ["UiRecyclingScrollView"] = Add<UiRecyclingScrollView>,
    };

    private static readonly Dictionary<string, Func<SceneObject, Destroyable?>> Known = new()
    {
        ["Image"] = Get<UiImage>,
        ["Text"] = Get<UiText>,
        ["UiInputField"] = Get<UiInputField>,
        ["Button"] = Get<UiButton>,
        ["Slider"] = Get<UiSlider>,
        ["Toggle"] = Get<UiToggle>,
        ["Canvas"] = Get<Canvas>,
        ["Camera"] = Get<Camera>,
        ["UiRect"] = Get<UiRect>,
        ["Animator"] = Get<Animator>,
        ["Animation"] = Get<Animator>,
        ["Graphic"] = Get<UiGraphic>,
        ["UiScrollView"] = Get<UiScrollView>,
        ["UiRawImage"] = Get<UiRawImage>,
        ["UiToggleGroup"] = Get<UiToggleGroup>,
        ["UiLayoutElement"] = Get<UiLayoutElement>,
        ["UiRaycaster"] = Get<UiRaycaster>,
        ["UiVerticalLayout"] = Get<UiVerticalLayout>,
        ["MeshRenderer"] = Get<MeshRenderer>,
        // An object's place is its own.
        ["Transform"] = static at => at,
        ["UiGroup"] = Get<UiGroup>,
        ["UiRectMask"] = Get<UiRectMask>,
        ["UiGridLayout"] = Get<UiGridLayout>,
        ["UiDropDown"] = Get<UiDropDown>,
        ["UiHorizontalLayout"] = Get<UiHorizontalLayout>,
        ["ElementList"] = Get<ElementList>,
        ["GuideTargetMonitor"] = Get<GuideTargetMonitor>,
        ["UiRecyclingScrollView"] = Get<UiRecyclingScrollView>,
    };

    /// <summary>The new component; null for a key that nobody has.</summary>
    public static Component? AddComponent(SceneObject? sceneObject, string? typeName) =>
        sceneObject is null || typeName is null ? null : Addable.GetValueOrDefault(typeName)?.Invoke(sceneObject);

    /// <summary>The object's first component of the class; null for a key that nobody has.</summary>
    public static Destroyable? GetComponent(SceneObject? sceneObject, string? typeName) =>
        sceneObject is null || typeName is null ? null : Known.GetValueOrDefault(typeName)?.Invoke(sceneObject);

    private static T Add<T>(SceneObject to) where T : Component, new() => to.Add<T>();

    private static T? Get<T>(SceneObject at) where T : Component => at.Get<T>();
}
