using Engine;

namespace Client;

/// <summary>What lies over the town: names over heads, and what goes over the wire.</summary>
internal sealed class VisitPanel : Component
{
    private const int ShownPackets = 14;

    private readonly Queue<string> packets = [];
    private SceneObject names = null!;
    private UiText packetText = null!;

    public void ShowPacket(string line)
    {
        packets.Enqueue(line);
        if (packets.Count > ShownPackets) packets.Dequeue();
        packetText.Text = string.Join('\n', packets);
    }

    public UiText MakeNamePlate()
    {
        // The first child is the pattern.
        var plate = names.Child(0).Copy(names);
        plate.Active = true;
        return plate.Get<UiText>()!;
    }

    protected override void OnCreate()
    {
        names = Object.Find("Names")!;
        packetText = Object.Find("Wire/Packets")!.Get<UiText>()!;
    }
}
