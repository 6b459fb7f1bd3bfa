using System.Runtime.InteropServices;

namespace Client;

/// <summary>
/// A step of the codec: one field, or several numbers of the same width that are adjacent both in memory and in the payload.
/// </summary>
public readonly struct MessageStep
{
    private readonly nint _offset;

    internal MessageStep(StepKind kind, int count, MessageClass? record, nint offset)
    {
        Kind = kind;
        Count = count;
        Record = record;
        _offset = offset;
    }

    /// <summary>The class of the record or of the array's records.</summary>
    public MessageClass? Record { get; }

    /// <summary>The number of fields; only numbers are grouped.</summary>
    public int Count { get; }

    public StepKind Kind { get; }

    /// <summary>The field inside an object of the step's class.</summary>
    public ref T In<T>(object owner) => ref ObjectMemory.At<T>(owner, _offset);

    /// <summary>All numbers of the step in an object; T can be any type of their width.</summary>
    public Span<T> AllIn<T>(object owner) where T : unmanaged => MemoryMarshal.CreateSpan(ref In<T>(owner), Count);

    /// <summary>The steps for a class's fields, as few as possible.</summary>
    internal static MessageStep[] For(MessageField[] fields)
    {
        var steps = new List<MessageStep>(fields.Length);
        foreach (var field in fields)
        {
            var next = field.Step;
            if (steps.Count > 0 && steps[^1].IsFollowedBy(next))
            {
                var run = steps[^1];
                steps[^1] = new MessageStep(run.Kind, run.Count + 1, null, run._offset);
            }
            else
            {
                steps.Add(next);
            }
        }

        return steps.ToArray();
    }

    private bool IsFollowedBy(MessageStep next)
    {
        var width = Kind switch
        {
            StepKind.Number32 => sizeof(int),
            StepKind.Number64 => sizeof(long),
            _ => 0,
        };
        return width > 0 && next.Kind == Kind && next._offset == _offset + Count * width;
    }
}
