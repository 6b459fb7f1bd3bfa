/*
 * Creates the joystick on first demand and opens the main panels. ShowJoyStick records the wanted
 * state, then switches the existing object or loads its template; AddJoyStick is the callback that
 * copies the template onto the main canvas. The state is static, so the scenes share it.
 */
using MORV.InputExt;

namespace MORV.SceneExt;

/// <summary>The joystick and the main panels. They are created once and outlive every scene.</summary>
public partial class SceneBase
{
    private const string JoyStickPath = "Prefab/UI/JoyStick/Joystick";

    private static SceneObject? _goJoyStick;
    private static bool isJoyStickShown;

    /// <summary>Whether the main panels are open.</summary>
    public static bool m_initMainUI { get; private set; }

    public void ShowJoyStick(bool isShow)
    {
        // Stored before the load, since a call to hide may come while the template is loading;
        // AddJoyStick applies the latest value.
        isJoyStickShown = isShow;
        if (_goJoyStick.Exists())
        {
            _goJoyStick.Active = isShow;
        }
        else if (isShow)
        {
            var resources = ResourceManager.Instance;
            resources.LoadAsset<Template>(
                AssetType.UIPrefab, resources.GetAssetName(AssetType.UIPrefab, JoyStickPath), AddJoyStick);
        }
    }

    public void InitUI()
    {
        ViewTree.ShowView(ModulePanelID.PHONE_INFO_PANEL);
        ViewTree.ShowView(ModulePanelID.MAIN_PANEL);
        ViewTree.ShowView(ModulePanelID.EXP_PANEL);
        m_initMainUI = true;
    }

    private static void AddJoyStick(Template? template)
    {
        // Two calls during one load end in two callbacks, and only the first may add a joystick.
        if (_goJoyStick.Exists() || template is null) return;
        _goJoyStick = template.Copy();
        _goJoyStick.SetParent(ViewTree.MainUICanvas, false);
        _goJoyStick.GetOrAdd<JoystickManager>();
        _goJoyStick.Active = isJoyStickShown;
    }
}
