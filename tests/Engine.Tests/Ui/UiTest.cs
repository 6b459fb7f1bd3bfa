/*
 * Gives UI tests a fresh canvas seen by an orthographic camera, and shortcuts for building
 * elements and for input. The methods for touches and keys hand an event to the static Input and
 * then step a frame, so the widgets have reacted when they return. Tests that need several events
 * in one frame call Input directly.
 */
using System.Numerics;

namespace Engine.Tests.Ui;

/// <summary>Has a canvas over the whole screen, its camera, and methods for touches and keys.</summary>
public abstract class UiTest : WorldTest
{
    protected UiTest()
    {
        // The camera stands at -1000 and sees from 1 to 3000 in front of it, which includes the
        // elements at depth 0.
        var camera = new SceneObject("camera") { LocalPosition = new Vector3(0, 0, -1000) }.Add<Camera>();
        (camera.IsOrthographic, camera.Near, camera.Far) = (true, 1, 3000);
        Canvas = new SceneObject("canvas").Add<Canvas>();
        Canvas.Camera = camera;
        Canvas.Object.Add<UiRaycaster>();
        // Outside the screen the mouse points at no element.
        Input.MoveMouse(new Vector2(-1));
    }

    protected Canvas Canvas { get; }

    /// <summary>An element whose lower left corner is positioned from that of its parent.</summary>
    protected T Add<T>(string name, float x, float y, float width, float height, SceneObject? parent = null)
        where T : Component, new()
    {
        // With both anchors at the same point, SizeOffset is the size itself.
        var rect = new SceneObject(name, parent ?? Canvas.Object).Add<UiRect>();
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (rect.SizeOffset, rect.AnchoredPosition) = (new Vector2(width, height), new Vector2(x, y));
        // The element already has its UiRect, so that one is returned instead of adding a second.
        return typeof(T) == typeof(UiRect) ? (T)(object)rect : rect.Object.Add<T>();
    }

    /// <summary>
    /// The finger stays down until Lift, so a further call moves it and makes a drag.
    /// </summary>
    protected static void Touch(float x, float y)
    {
        Input.TouchAt(new Vector2(x, y));
        StepFrames(1);
    }

    protected static void Lift()
    {
        Input.Lift();
        StepFrames(1);
    }

    /// <summary>
    /// Press and release fall into different frames.
    /// </summary>
    protected static void PressKey(Key key)
    {
        Input.Press(key);
        StepFrames(1);
        Input.Release(key);
        StepFrames(1);
    }

    protected static void Tap(float x, float y)
    {
        Touch(x, y);
        Lift();
    }

    protected static (float Left, float Bottom, float Right, float Top) BoundsOf(CanvasDrawing drawing, CanvasBatch batch)
    {
        var bounds = Bounds.Empty;
        foreach (var index in drawing.Indices.AsSpan(batch.FirstIndex, batch.IndexCount))
            bounds = bounds.With(drawing.Vertices[index].Position);
        return (bounds.Min.X, bounds.Min.Y, bounds.Max.X, bounds.Max.Y);
    }
}
