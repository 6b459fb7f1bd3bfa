namespace com.game.uiBase;

/// <summary>
/// Takes its elements along when it is hidden, also those that lie elsewhere in the tree, and brings each back as it was.
/// </summary>
public sealed class AdvancedElementList : ElementList
{
    /// <summary>Empty where an element is no object.</summary>
    private SceneObject?[]? m_goArr;

    /// <summary>Which elements show while the list does.</summary>
    private bool[] m_activeArr = [];
    private bool m_activeSelf;

    /// <summary>Remembers at once what shows now: for those who switch an element just before the list is hidden.</summary>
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
            // It was switched on from outside while the list was hidden.
            if (active && !m_activeSelf && element.Active) m_activeArr[i] = true;
            element.Active = active && m_activeArr[i];
        }
        m_activeSelf = active;
    }

    /// <summary>Only once the list is shown: until then others may still switch its elements, or bring them.</summary>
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
