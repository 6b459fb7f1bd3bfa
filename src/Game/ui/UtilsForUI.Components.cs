/*
 * Turns the component names that scripts pass as strings into typed calls on a scene object, with
 * no reflection. Two dictionaries, filled once when the static class is initialized and only read
 * afterwards, map each name to a delegate: one table serves AddComponent, the other GetComponent.
 * Both methods check their arguments, look the name up and invoke the delegate on the object; a
 * missing name skips the call and yields null. The tables are independent, so a component that
 * scripts should both add and find needs an entry in each.
 */
using Lui;

namespace com.game.uiBase;

/// <summary>Adds and finds components by the names that scripts use.</summary>
public static partial class UtilsForUI
{
    /// <summary>
    /// Keys are compared exactly, including case, and needn't equal the class name: "Image" creates
    /// a UiImage. Scripts depend on the key, so a class can be renamed freely but a key can't. A
    /// key written twice raises no error here; the later entry replaces the earlier one.
    /// </summary>
    private static readonly Dictionary<string, Func<SceneObject, Component>> Addable = new()
    {
        ["Text"] = Add<UiText>,
        ["DontDestroyOnLoad"] = Add<DontDestoryOnLoad>,
        ["CustomHorizontalLayoutGroup"] = Add<CustomHorizontalLayoutGroup>,
        ["CustomVerticalLayoutGroup"] = Add<CustomVerticalLayoutGroup>,
        ["FixScrollRect"] = Add<FixScrollRect>,
        ["Canvas"] = Add<Canvas>,
        ["ReplaceOverlengthWithText"] = Add<ReplaceOverlengthWithText>,
        ["UiLayoutElement"] = Add<UiLayoutElement>,
        ["UIEffect"] = Add<UIEffect>,
        ["UiToggleGroup"] = Add<UiToggleGroup>,
        ["UISkillModel"] = Add<UISkillModel>,
        ["SpinWithMouse"] = Add<SpinWithMouse>,
        ["LRichText"] = Add<LRichText>,
        ["LTableView"] = Add<LTableView>,
        ["RichText"] = Add<RichText>,
        // Some elements add a rectangle themselves, and an object can have only one.
        ["UiRect"] = static to => to.GetOrAdd<UiRect>(),
        ["Image"] = Add<UiImage>,
        ["UiRaycaster"] = Add<UiRaycaster>,
        ["PressButton"] = Add<PressButton>,
        ["UIModelImage"] = Add<UIModelImage>,
        ["UIDepth"] = Add<UIDepth>,
        ["SliderText"] = Add<SliderText>,
        ["UIHexagramWidget"] = Add<UIHexagramWidget>,
        ["ButtonScale"] = Add<ButtonScale>,
        ["GuideTargetMonitor"] = Add<GuideTargetMonitor>,
        ["SpriteAnimation"] = Add<SpriteAnimation>,
        ["SimpleRaycast"] = Add<SimpleRaycast>,
        ["Camera"] = Add<Camera>,
        ["BiSlider"] = Add<BiSlider>,
        ["MultiMapSlider"] = Add<MultiMapSlider>,
        ["CenterOnChild"] = Add<CenterOnChild>,
        ["FindAndShowChild"] = Add<FindAndShowChild>,
        ["DropDown2"] = Add<DropDown2>,
        ["ScrollViewGraphicCutter"] = Add<ScrollViewGraphicCutter>,
        ["UVLoopAnimation"] = Add<UVLoopAnimation>,
        ["UiRecyclingScrollView"] = Add<UiRecyclingScrollView>,
    };

    /// <summary>
    /// The values are Destroyable rather than Component because "Transform" returns the scene
    /// object itself. Several keys may lead to one class, as "Animator" and "Animation" do. Being
    /// addable doesn't make a name known here: "PressButton" is only in the table above, so
    /// GetComponent returns null for it even on an object that has one.
    /// </summary>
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
        // A script that asks for the transform gets the object itself.
        ["Transform"] = static at => at,
        ["UiGroup"] = Get<UiGroup>,
        ["UiRectMask"] = Get<UiRectMask>,
        ["UiGridLayout"] = Get<UiGridLayout>,
        ["UiDropDown"] = Get<UiDropDown>,
        ["UiHorizontalLayout"] = Get<UiHorizontalLayout>,
        ["ElementList"] = Get<ElementList>,
        ["UIHexagramWidget"] = Get<UIHexagramWidget>,
        ["RichText"] = Get<RichText>,
        ["SimpleRaycast"] = Get<SimpleRaycast>,
        ["LRichText"] = Get<LRichText>,
        ["LTableView"] = Get<LTableView>,
        ["CenterOnChild"] = Get<CenterOnChild>,
        ["FindAndShowChild"] = Get<FindAndShowChild>,
        ["SmartMenu"] = Get<SmartMenu>,
        ["ReplaceOverlengthWithText"] = Get<ReplaceOverlengthWithText>,
        ["CustomVerticalLayoutGroup"] = Get<CustomVerticalLayoutGroup>,
        ["GuideTargetMonitor"] = Get<GuideTargetMonitor>,
        ["DropDown2"] = Get<DropDown2>,
        ["UIDepth"] = Get<UIDepth>,
        ["ScrollViewGraphicCutter"] = Get<ScrollViewGraphicCutter>,
        ["UVLoopAnimation"] = Get<UVLoopAnimation>,
        ["UiRecyclingScrollView"] = Get<UiRecyclingScrollView>,
    };

    /// <summary>The new component; null for an unknown key.</summary>
    public static Component? AddComponent(SceneObject? sceneObject, string? typeName) =>
        !sceneObject.Exists() || typeName is null ? null : Addable.GetValueOrDefault(typeName)?.Invoke(sceneObject);

    /// <summary>The object's first component of the class; null for an unknown key.</summary>
    public static Destroyable? GetComponent(SceneObject? sceneObject, string? typeName) =>
        sceneObject is null || typeName is null ? null : Known.GetValueOrDefault(typeName)?.Invoke(sceneObject);

    /// <summary>
    /// Takes the object as a parameter so that one delegate per table entry serves all objects. The
    /// new() constraint makes the compiler reject an entry for an abstract class.
    /// </summary>
    private static T Add<T>(SceneObject to) where T : Component, new() => to.Add<T>();

    /// <summary>
    /// Without new(), abstract component classes can be looked up too. A null from the object's own
    /// lookup goes through to the script, which can't tell it from the null for an unknown key.
    /// </summary>
    private static T? Get<T>(SceneObject at) where T : Component => at.Get<T>();
}
