using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine;
using GameBase.UtilsExt;

namespace com.game.uiBase;

/// <summary>Small operations on the interface for the core's panels and the scripts'.</summary>
[ForScripts]
public static partial class UtilsForUI
{
    /// <summary>Puts the child into the parent's middle, unturned, unscaled and on its layer.</summary>
    [return: NotNullIfNotNull(nameof(child))]
    public static SceneObject? AddChild(SceneObject? parent, SceneObject? child)
    {
        if (parent is null || child is null) return child;
        child.SetParent(parent);
        child.LocalPosition = Vector3.Zero;
        child.LocalRotation = Quaternion.Identity;
        child.LocalScale = Vector3.One;
        EngineUtils.SetLayerRecursively(child, parent.Layer);
        return child;
    }

    /// <summary>Puts a panel below the parent and stretches it over all of it.</summary>
    [return: NotNullIfNotNull(nameof(panel))]
    public static SceneObject? AddPanel(SceneObject? parent, SceneObject? panel)
    {
        AddChild(parent, panel);
        if (panel?.Get<UiRect>() is not { } rect) return panel;
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.AnchoredPosition = new Vector2(0.5f);
        rect.OffsetMax = Vector2.Zero;
        rect.OffsetMin = Vector2.Zero;
        return panel;
    }
}
