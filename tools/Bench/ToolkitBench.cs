/*
 * Builds a small scene of camera, canvas, masked view and table, and scrolls the table by one row
 * a frame. The table asks the handler for each row that comes into view, and the handler fills a
 * used cell again or makes a new one. A warm-up comes first, then the time, then the garbage, and
 * at the end the number of cells made shows whether they are really reused.
 */
using System.Numerics;
using Engine;
using Lui;

namespace Bench;

/// <summary>A drag through a thousand rows of rich text, with a new row in every frame, without the drawing.</summary>
internal static class ToolkitBench
{
    private const int Rows = 1000;
    private const float RowHeight = 64;

    /// <summary>
    /// The texts are made in advance, so that composing them doesn't count as garbage of the rows.
    /// </summary>
    private static readonly string[] Texts =
        [.. Enumerable.Range(0, Rows).Select(static i => $"第{i}名　青石镇的灯笼整夜不熄，渡口 boat {i} 今晚放灯")];
    private static readonly Color Gold = Color.Parse("#D9B66A");

    public static void Run(Figures figures)
    {
        var camera = new SceneObject("UICamera") { Position = new Vector3(0, 0, -1000) }.Add<Camera>();
        (camera.IsOrthographic, camera.Near, camera.Far) = (true, 1, 3000);
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        canvas.Camera = camera;
        var view = new SceneObject("View", canvas.Object);
        view.Add<UiRect>().Size = new Vector2(400, 600);
        view.Add<UiRectMask>();
        var container = new SceneObject("Container", view);
        container.Add<UiRect>();
        var table = view.Add<LTableView>();
        (table.container, table.direction) = (container, ScrollDirection.VERTICAL);
        (table.cellsCount, table.cellsSize) = (Rows, new Vector2(400, RowHeight));
        var created = 0;
        // The table passes null when it has no cell to reuse. Only then are objects created;
        // otherwise the cell keeps its text element, which is always its first child.
        table.onDataSourceAdapterHandler = (cell, index) =>
        {
            if (cell is null)
            {
                created++;
                cell = new LTableViewCell { node = new SceneObject("Row", container) };
                var added = new SceneObject("Text", cell.node!).Add<LRichText>();
                added.maxLineWidth = 400;
            }
            var text = cell.node!.Child(0).Get<LRichText>()!;
            text.insertText(Texts[index], Color.White, 20, "");
            text.insertHyperLink("去看看", Gold, 20, "1");
            text.reloadData();
            return cell;
        };
        table.reloadData();
        var frame = 0;
        // A thousand drags pass through more than half of the way there and back, so cells and
        // buffers exist before anything is measured.
        for (var i = 0; i < Rows; i++) Drag();
        figures.Add($"a new row of rich text in every frame, of {Rows}", Bench.Figures.Compare(300, Drag)[0], "ms", 1);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 300; i++) Drag();
        var garbage = GC.GetAllocatedBytesForCurrentThread() - before;
        // Two elements of some 60 bytes and the texts of two or three lines.
        figures.Add("  garbage a frame: the row's texts and elements", garbage / 300d, "bytes", 400);
        figures.Add("  cells for the ten in view", created, "cells", 12);
        World.Reset();

        // Scrolls to the end and back again.
        void Drag()
        {
            frame++;
            // The row goes down and up by exactly one a frame: frame 1 gives |1 - 980| = 979,
            // frame 980 gives 0, and frame 1960 gives 980 again. At 980 there are still 20 rows
            // left, more than the view shows, so each move brings in a full new row.
            var row = Math.Abs(frame % (2 * (Rows - 20)) - (Rows - 20));
            table.setContentOffset(new Vector2(0, -row * RowHeight));
            World.StepUnseen();
        }
    }
}
