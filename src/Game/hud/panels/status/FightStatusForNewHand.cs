using Lui;

/// <summary>Speech bubbles for the hero and the first two friends in a new player's first fight.</summary>
public sealed class FightStatusForNewHand
{
    private const int Bubbles = 3;
    private const int FontSize = 20;

    private static readonly Color Ink = new(0.3f, 0.15f, 0.04f);
    private static readonly Vector2 Margin = new(50, 30);

    private readonly FightPanel m_content = new("Prefab/UI/ModuleItem/FightStatusForNewHand");

    /// <summary>The texts, kept until the bubbles have loaded.</summary>
    private readonly string[] m_txtStr = ["", "", ""];
    private ElementList? m_parts;

    public FightStatusForNewHand() => m_content.Load(static () => FightMainUI.Instance.sceneObject, LoadCompleted);

    public void SetWord(int index, string content)
    {
        m_txtStr[index] = content;
        RefreshWordContent(index);
    }

    public void RefreshWordContent(int index)
    {
        if (m_parts is null) return;
        var text = Part(index);
        var rich = LuiHelper.InitHudRtf(text, m_txtStr[index], Ink, FontSize);
        Part(Bubbles + index).Rect!.SizeOffset = new Vector2(rich.realLineWidth, rich.realLineHeight) + Margin;
        Part(Bubbles * 2 + index).Active = m_txtStr[index].Length > 0;
    }

    public void Destroy()
    {
        m_parts = null;
        m_content.Destroy();
    }

    private void LoadCompleted(SceneObject content)
    {
        m_parts = content.Get<ElementList>();
        for (var i = 0; i < Bubbles; i++) RefreshWordContent(i);
    }

    /// <summary>The element list holds the texts first, then the objects that grow with them, then the bubbles.</summary>
    private SceneObject Part(int index) => UtilsForUI.GetElementSceneObject(m_parts!, index)!;
}
