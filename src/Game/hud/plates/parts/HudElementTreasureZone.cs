/*
 * Shows a row of named effects with a count, and reports a click to the scripts with the latest
 * gid. The dictionary holds one effect per name and determines the part's width, so adding or
 * removing an effect ends in Refresh.
 */
using System.Globalization;

namespace UIHud;

/// <summary>A chest that shows its content, and opens at a touch.</summary>
public sealed class HudElementTreasureZone : HudElementBase
{
    private const float EffectWidth = 39, Height = 36;

    /// <summary>The depth at which plates lie in front of their canvas.</summary>
    private const float PlateDepth = -100;

    private readonly Dictionary<string, UIEffectForCore> m_effectDic = [];
    private UiText m_countTxt = null!;
    private string m_gid = "";

    public override void Initialize(HUD_UPDATE_ELEMENT kind, SceneObject template, SceneObject instance)
    {
        base.Initialize(kind, template, instance);
        m_countTxt = PieceAt<UiText>(0);
        instance.Get<UiButton>()!.Clicked += ClickGo;
    }

    public void AddEffect(string gid, string name, int count)
    {
        m_gid = gid;
        // A name already present keeps its effect; only the gid and the count change.
        if (!m_effectDic.ContainsKey(name))
        {
            m_effectDic[name] = new UIEffectForCore(name, -1, m_elementGo, Vector3.Zero, effect =>
            {
                effect.Name = name;
                effect.GetOrAdd<UiRect>();
            });
        }
        Refresh(count);
    }

    public void RemoveEffect(string name, int count)
    {
        // An unknown name releases nothing, but the count and size are still refreshed.
        if (m_effectDic.Remove(name, out var effect)) Remove(effect);
        Refresh(count);
    }

    public void RemoveAllEffect()
    {
        foreach (var effect in m_effectDic.Values) Remove(effect);
        m_effectDic.Clear();
    }

    /// <summary>
    /// Two effects give 2 * 39 + 36 = 114 by 36; without effects a square of 36 remains.
    /// </summary>
    public void RefreshWH() => m_elementRect.Size = m_wh = new Vector2(m_effectDic.Count * EffectWidth + Height, Height);

    /// <summary>Ignores clicks while the part is hidden.</summary>
    public void ClickGo()
    {
        // Accepts depths strictly between -200 and 0, so a part at depth 0 ignores the click.
        if (MathF.Abs(m_elementGo.LocalPosition.Z - PlateDepth) < 100)
            CoreDispatcher.DispatchToLua(CoreEvent.SCENE_TREASURE_ZONE_CLICK_CHEST, m_gid);
    }

    protected override void Forget() => RemoveAllEffect();

    private static void Remove(UIEffectForCore effect)
    {
        effect.DestroyTemplate();
        effect.UnloadUIEffect();
    }

    private void Refresh(int count)
    {
        // The number comes from the caller and is independent of how many effects the dictionary
        // holds.
        m_countTxt.Text = count.ToString(CultureInfo.InvariantCulture);
        RefreshWH();
    }
}
