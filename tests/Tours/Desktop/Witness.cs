/*
 * Lets a test ask a running program about its elements through standard input and output. A
 * background thread reads the questions, because reading blocks, and the queue passes them to
 * OnStep, which answers in order between frames. An empty answer means "not yet", and the asker
 * tries again.
 */
using System.Collections.Concurrent;

namespace Tours.Desktop;

/// <summary>Runs inside a watched program. Answers questions, one a line, from what the present frame shows.</summary>
internal sealed class Witness : Component
{
    private readonly ConcurrentQueue<string> questions = [];

    protected override void OnCreate() => new Thread(Listen) { IsBackground = true, Name = "Questions" }.Start();

    protected override void OnStep()
    {
        while (questions.TryDequeue(out var question)) Console.WriteLine(Answer(question));
    }

    private static string Answer(string question)
    {
        // Splits at the first space only, so a name may itself contain spaces.
        var (kind, name) = (question[..question.IndexOf(' ')], question[(question.IndexOf(' ') + 1)..]);
        if (kind == "save")
        {
            Screenshot.Save(name);
            return "saved";
        }
        var found = kind == "label" ? World.FindAll<UiText>().Find(text => text.Text == name)?.Object : World.Find(name);
        if (found is not { ActiveInScene: true, Rect: { } rect }) return "";
        if (kind == "text") return found.Get<UiText>()?.Text ?? "";
        var centre = found.PointToWorld(new Vector3(rect.Centre, 0));
        // An element that is still covered cannot be pressed.
        var hit = UiEvents.FindAt(new Vector2(centre.X, centre.Y));
        if (hit is not null && !hit.IsInside(found) && !found.IsInside(hit)) return "";
        var place = centre * Screen.PixelsPerUnit;
        // The scene counts heights from the bottom, the mouse from the top: at a height of 750,
        // 150 becomes 600.
        return $"{(int)place.X} {Screen.PixelHeight - (int)place.Y}";
    }

    private void Listen()
    {
        while (Console.ReadLine() is { } question) questions.Enqueue(question);
    }
}
