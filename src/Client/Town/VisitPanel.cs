using Engine;

namespace Client;

/// <summary>What lies over the town: progress on the way there, a question now and then, and what goes over the wire.</summary>
internal sealed class VisitPanel : Component
{
    private const int ShownPackets = 14;

    private readonly Queue<string> packets = [];
    private SceneObject loading = null!, question = null!;
    private UiText message = null!, questionText = null!, packetText = null!;
    private UiImage bar = null!;

    /// <summary>Where the names over the heads go; its first child is their pattern.</summary>
    public SceneObject Names { get; private set; } = null!;

    public void Say(string text, float progress)
    {
        loading.Active = true;
        message.Text = text;
        bar.FillAmount = progress;
    }

    public void Arrive() => loading.Active = false;

    public void Ask(string text, string firstAnswer, Action onFirst, string? secondAnswer = null, Action? onSecond = null)
    {
        questionText.Text = text;
        Offer("First", firstAnswer, onFirst);
        Offer("Second", secondAnswer, onSecond);
        question.Active = true;
    }

    public void ShowPacket(string line)
    {
        packets.Enqueue(line);
        if (packets.Count > ShownPackets) packets.Dequeue();
        packetText.Text = string.Join('\n', packets);
    }

    protected override void OnCreate()
    {
        (loading, question, Names) = (Part("Loading"), Part("Question"), Part("Names"));
        (message, bar) = (Part("Loading/Message").Get<UiText>()!, Part("Loading/Track/Bar").Get<UiImage>()!);
        (questionText, packetText) = (Part("Question/Text").Get<UiText>()!, Part("Wire/Packets").Get<UiText>()!);
    }

    private void Offer(string button, string? answer, Action? onAnswer)
    {
        var part = Part("Question/Answers/" + button);
        part.Active = answer is not null;
        part.Child(0).Get<UiText>()!.Text = answer ?? "";
        part.Get<UiButton>()!.Clicked = () =>
        {
            question.Active = false;
            onAnswer?.Invoke();
        };
    }

    private SceneObject Part(string path) => Object.Find(path) ?? throw new InvalidOperationException($"The panel has no \"{path}\".");
}
