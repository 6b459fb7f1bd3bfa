/// <summary>
/// A fighter's pets. Where only one pet fights at a time, the strip sends the next one when it dies, and an earlier one again
/// when it is revived.
/// </summary>
public sealed class PetIconList(SceneObject content) : IconStrip(content, Most)
{
    private const int Most = 3;

    /// <summary>The frames by the pets' quality.</summary>
    private static readonly string[] PET_BG_ARRAY =
        ["chongwukuang_1", "chongwukuang_1", "chongwukuang_2", "chongwukuang_3", "chongwukuang_4"];

    private readonly bool m_needChangPet =
        !FightHelper.IsAllPetFight()
        && ScenesManager.Instance.currentScene?.GetLoadingData() is { addParams: not null, isSync: false };

    /// <summary>The index of the pet that fights; -1 before the first.</summary>
    private int m_selectedIndex = -1;

    public void SetPetIconList(List<p_player>? list)
    {
        // A player who left may return with fewer pets.
        if (m_selectedIndex >= (list?.Count ?? 0)) ForgetFighter();
        var count = Show(list?.Count ?? 0);
        for (var i = 0; i < count; i++)
        {
            var pet = list![i];
            var isDead = EntityManager.Instance.GetUpdateEntity(pet.role_id) is not { IsDead: false };
            SpriteManager.Instance.SetImage1(Icon(i), ScenesManager.Instance.GetConfigPet(pet.hero_type)?.Icon);
            SpriteManager.Instance.SetImage1(Background(i), PET_BG_ARRAY[Math.Clamp(pet.quality, 0, PET_BG_ARRAY.Length - 1)]);
            Mark(i).Get<UiImage>()!.Enabled = isDead;
            if (m_needChangPet) ChooseFighter(list, i, isDead);
        }
    }

    /// <summary>Called when the strip gets another owner.</summary>
    public void ForgetFighter() => m_selectedIndex = -1;

    private void ChooseFighter(List<p_player> list, int index, bool isDead)
    {
        if (isDead)
        {
            if (index == m_selectedIndex && index + 1 < list.Count) Change(list, index + 1, needMove: true);
        }
        else if (m_selectedIndex < 0)
        {
            m_selectedIndex = index;
        }
        else if (index < m_selectedIndex)
        {
            Change(list, index, needMove: false);
        }
    }

    private void Change(List<p_player> list, int next, bool needMove)
    {
        var before = list[m_selectedIndex].role_id;
        m_selectedIndex = next;
        ScenesManager.Instance.TOCFightChangePet(before, list[next].role_id, null, needMove);
    }
}
