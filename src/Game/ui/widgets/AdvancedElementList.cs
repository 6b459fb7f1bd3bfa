namespace com.game.uiBase;

/// <summary>
/// Hides its elements when it is hidden, also those elsewhere in the tree, and restores each when it is shown again.
/// </summary>
public sealed class AdvancedElementList : ElementList
{
    /// <summary>Null for elements that are no objects.</summary>
    private SceneObject?[]? m_goArr;

    /// <summary>Which elements are active while the list is.</summary>
    private bool[] m_activeArr = [];
    private bool m_activeSelf;

    /// <summary>
    /// Stores now which elements are active. Needed after switching an element in the same frame in which the list is hidden.
    /// </summary>
    public void UpdateState()
    {
        if (!IsPrepared()) return;
        for (var i = 0; i < m_goArr.Length; i++) m_activeArr[i] = m_goArr[i] is { Active: true };
    }

    protected override void OnEnable() => Switch(true);

    protected override void OnDisable() => Switch(false);

    protected override void OnLateStep() => UpdateState();

    private void Switch(bool active)
    {
        if (!IsPrepared()) return;
        for (var i = 0; i < m_goArr.Length; i++)
        {
            if (m_goArr[i] is not { } element) continue;
            // The element was activated by other code while the list was hidden.
            if (active && !m_activeSelf && element.Active) m_activeArr[i] = true;
            element.Active = active && m_activeArr[i];
        }
        m_activeSelf = active;
    }

    /// <summary>
    /// Prepared when the list is first shown or updated, since other code may add or switch elements until then.
    /// </summary>
    [System.Diagnostics.CodeAnalysis.MemberNotNullWhen(true, nameof(m_goArr))]
    private bool IsPrepared()
    {
        if (m_goArr is not null) return true;
        if (elementList is null) return false;
        m_activeSelf = Object.ActiveInScene;
        m_goArr = Array.ConvertAll(elementList, static element => element as SceneObject);
        m_activeArr = Array.ConvertAll(m_goArr, static element => element is { Active: true });
        return true;
    }
}
