/*
 * Turns each story file into a bundle with a list of nodes that are linked by number. A recipe
 * first calls Read, which creates all nodes, fills them one by one and checks the form of their
 * values. FindFault then follows the finished links from the Entry and looks up numbers in the
 * tables, so it needs the complete list. Both rely on one rule: a node's mid is its place in the
 * list plus 1. Faults end as an InvalidDataException, whose text names the place in the story.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json;
using System.Text.RegularExpressions;
using DAruviva;
using Engine;
using GameData;
using Pack.Art.Figures;
using Pack.Bundles;
using Pack.Tables;
using Pack.Templates;
using Pack.Texts;

namespace Pack.Stories;

/// <summary>Reads a story from its text; "content/README.md" describes the format.</summary>
internal static partial class StoryText
{
    /// <summary>One bundle for each story, named by its file.</summary>
    public static IEnumerable<BundleRecipe> Recipes(string content)
    {
        // All stories share these meanings. Their files count as sources of each recipe, so a
        // change in one of them makes every story again.
        var meanings = new Meanings(content);
        return ContentFiles.FilesIn(Path.Combine(content, "stories")).Select(file =>
        {
            var name = Path.GetFileNameWithoutExtension(file);
            return new BundleRecipe($"{GameLoad.ResURL.DIR_STORY}/{name}".ToLowerInvariant(), [file, .. meanings.Files], _ =>
            {
                // The check is inside the recipe, so a wrong name is reported when the bundle is
                // made, not when the recipes are listed. For example, _story12 passes, but story12
                // and _story fail.
                if (!StoryName().IsMatch(name))
                    throw new InvalidDataException($"{Path.GetFileName(file)}: name the story like _story1.json.");
                var nodes = Read(file);
                if (FindFault(nodes, meanings) is { } fault) throw new InvalidDataException($"{Path.GetFileName(file)}, {fault}");
                return [new BytesAsset(name, RowStream.Write(nodes))];
            });
        });
    }

    /// <summary>Every error becomes an <see cref="InvalidDataException"/> that names file, node and field.</summary>
    public static List<MCNodeSerialize> Read(string file)
    {
        // Declared outside the try, so that the catch can tell which node and field were being
        // read.
        var (title, fields) = ("", default(JsonFields));
        var json = TemplateParts.Parse(file).Deserialize<JsonElement>();
        try
        {
            // All nodes must exist before the first is filled, because "after" may name a node
            // that comes later in the file. The first node gets mid 1, so mid 3 is found at
            // nodes[2].
            var nodes = json.EnumerateObject()
                .Select(static (n, i) => new MCNodeSerialize { title = n.Name, mid = i + 1 }).ToList();
            foreach (var node in nodes)
            {
                title = node.title;
                fields = new JsonFields(json.GetProperty(title),
                    static (_, _) => throw new InvalidDataException("a story cannot refer to other objects."));
                Fill(node, fields, nodes);
            }
            (title, fields) = ("the story", null);
            if (nodes.Count(static n => n.mcType == NodeType.Entry) != 1)
                throw new InvalidDataException("exactly one node must have the type Entry.");
            return nodes;
        }
        catch (Exception exception) when (exception is InvalidOperationException or InvalidDataException)
        {
            var field = fields is null ? "" : "." + fields.Current;
            throw new InvalidDataException($"{Path.GetFileName(file)}, {title}{field}: {exception.Message}", exception);
        }
    }

    /// <summary>Finds a step to which no other one leads, or a number without a row in its table. Null if all is well.</summary>
    private static string? FindFault(List<MCNodeSerialize> nodes, Meanings meanings)
    {
        // Collects the mids of all steps that can be reached from the Entry. A step's children are
        // pushed only when its mid is new, so the walk also ends if the story runs in a circle.
        var begun = new HashSet<int>();
        var next = new Stack<MCNodeSerialize>(nodes.Where(static n => n.mcType == NodeType.Entry));
        while (next.TryPop(out var step))
            if (begun.Add(step.mid))
                foreach (var child in step.child) next.Push(nodes[child - 1]);
        foreach (var node in nodes)
        {
            Type? table = node.mcType switch
            {
                NodeType.Character => node.value2 == "true" ? typeof(ConfigSerDataHero) : typeof(ConfigSerDataChar),
                NodeType.Audio or NodeType.BGMusic => typeof(ConfigSerDataAudio),
                _ => null,
            };
            try
            {
                // Parse cannot fail here: for each type that has a table, Fill has already
                // demanded a whole number in value.
                if (table is not null) meanings.Check(table, int.Parse(node.value, CultureInfo.InvariantCulture), () => node.title);
            }
            catch (InvalidDataException exception)
            {
                return $"{node.title}.value: {exception.Message}";
            }
            // These types may stand alone, without a step that leads to them; all others must have
            // been reached.
            var isActor = node.mcType is NodeType.Camera or NodeType.Empty or NodeType.Character or NodeType.Template;
            if (!isActor && !begun.Contains(node.mid)) return $"{node.title}.after: no step leads from the Entry to this one.";
        }
        return null;
    }

    private static void Fill(MCNodeSerialize node, JsonFields fields, List<MCNodeSerialize> nodes)
    {
        var (position, angles) = (Vector3.Zero, Vector3.Zero);
        Vector3[]? points = [];
        string[]? parents = [];
        fields.Value("type", ref node.mcType);
        fields.Value("position", ref position);
        fields.Value("angles", ref angles);
        // The type has to be read before this, as it decides which values must be numbers. Each
        // check below directly follows the reading of its field, because Read adds the current
        // field to the message.
        var (first, second) = NumbersOf(node.mcType);
        fields.Text("value", ref node.value!);
        CheckNumber(node, "value", node.value, first);
        if (node.mcType == NodeType.Anim && !ActionGraph.States.Contains(node.value))
            throw new InvalidDataException($"no figure has the action \"{node.value}\".");
        fields.Text("value2", ref node.value2!);
        CheckNumber(node, "value2", node.value2, second);
        fields.Block("points", ref points);
        fields.Array("after", ref parents, static (StoredVisitor f, ref string? item) => f.Text("", ref item));
        node.pos = Numbers(position);
        node.rot = Numbers(angles);
        node.points.AddRange(points!.Select(Numbers));
        // Links both ends: if node 2 has node 1 in "after", node 2 gets parent 1 and node 1 gets
        // child 2. The parent may still be unfilled, so a node's children are complete only after
        // the last call of Fill.
        foreach (var name in parents!)
        {
            var parent = nodes.Find(n => n.title == name) ?? throw new InvalidDataException($"there is no node \"{name}\".");
            node.parent.Add(parent.mid);
            parent.child.Add(node.mid);
        }
        // Must stay last, since a field counts as used only once it has been read above.
        fields.CheckAllUsed();
    }

    /// <summary>Which of a node's two values must be numbers, and of which type.</summary>
    private static (Type? Value, Type? Value2) NumbersOf(NodeType type) => type switch
    {
        NodeType.Character or NodeType.Audio or NodeType.BGMusic => (typeof(int), null),
        NodeType.Move => (typeof(float), typeof(int)),
        NodeType.Curve or NodeType.CurveNoLook or NodeType.SlowMotion or NodeType.CamShake => (typeof(float), typeof(float)),
        NodeType.Rotation or NodeType.LookAt or NodeType.Timer or NodeType.Fade or NodeType.CamSlot or NodeType.CamLookAt =>
            (typeof(float), null),
        _ => (null, null),
    };

    /// <summary>
    /// Without a type any text passes, even an empty one. The invariant culture makes the result
    /// the same on every computer: "1.5" is a number but not a whole one, and "1,5" is neither.
    /// </summary>
    private static void CheckNumber(MCNodeSerialize node, string field, string text, Type? type)
    {
        if (type is null) return;
        if (text.Length == 0) throw new InvalidDataException($"the type {node.mcType} needs the field {field}.");
        var isWhole = type == typeof(int);
        if (isWhole ? !int.TryParse(text, CultureInfo.InvariantCulture, out _)
            : !float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out _))
            throw new InvalidDataException($"this must be a {(isWhole ? "whole " : "")}number, not \"{text}\".");
    }

    [GeneratedRegex(@"^_story\d+$")]
    private static partial Regex StoryName();

    private static float[] Numbers(Vector3 v) => [v.X, v.Y, v.Z];
}
