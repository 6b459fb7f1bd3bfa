using MORV.InputExt;

namespace MORV.SceneExt;

/// <summary>Clicks into the world.</summary>
public partial class SceneBase
{
    private const float Reach = 50;

    /// <summary>The touch began on the interface.</summary>
    private bool isPointUI;

    /// <summary>The layers that can be clicked, by priority; the ground comes last.</summary>
    protected string[] _clickOrTouchLayerList = [GameLayer.NPC, GameLayer.Player, GameLayer.Ground];

    private void EntityClickHandler()
    {
        if (!IsClickOrTouch()) return;
        if (ScenesManager.Instance.IsInCity) CoreDispatcher.DispatchToLua(CoreEvent.C2L_CHECK_PLAYER_ACTION);
        var touch = Input.Touches[0];
        if (UiEvents.IsPointerOverUi(touch.Id) || ScenesManager._MainCamera.IfExists() is not { } camera) return;
        var ray = camera.ScreenRay(touch.Position);
        foreach (var layer in _clickOrTouchLayerList)
        {
            var mask = GameLayer.GetLayerMask(layer);
            if (!Collisions.Ray(ray, Reach, (uint)mask, out var hit)) continue;
            ClickEntityProcesser.Instance.ClickAction(hit, mask);
            return;
        }
    }

    /// <summary>Whether a touch has just ended that didn't begin on the interface.</summary>
    private bool IsClickOrTouch()
    {
        if (Input.Touches is not [var touch, ..]) return false;
        if (touch.Phase == TouchPhase.Began) isPointUI = UiEvents.IsPointerOverUi(touch.Id);
        return touch.Phase == TouchPhase.Ended && !isPointUI && JoystickManager.GetInstance() is not { TookPress: true };
    }
}
