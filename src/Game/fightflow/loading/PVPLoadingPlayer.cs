/*
 * Drives one card from two inputs: the panel calls Update in each step and Finish when a report
 * arrives. Finish only notes the report while the bar is short of its end, and Update calls it
 * again after each advance. The loading sign therefore gives way to the fighter's picture only
 * when the report has come and the bar is full, whichever happens first.
 */
using System.Globalization;

/// <summary>
/// A fighter's card. The fighter's real progress is unknown: the bar rises slowly by itself, and quickly once the server says
/// that the fighter has loaded.
/// </summary>
internal sealed class PVPLoadingPlayer
{
    /// <summary>
    /// Shares of the bar that one Update adds. Without a report a bar fills in about 50 to 200
    /// steps; after one, in 7 at most.
    /// </summary>
    private const float LeastStep = 0.005f;
    private const float MostStep = 0.02f;
    private const float LastSteps = 0.15f;

    private readonly UiText m_num;
    private readonly UiImage m_numBg;
    private readonly SceneObject m_loading;
    private readonly SceneObject m_roleBg;
    private readonly long m_gid;
    private float m_pro;
    private bool m_isFinish;
    private int shownPercent = -1;

    public PVPLoadingPlayer(ElementList parts, p_player player, IReadOnlyList<p_player> pets)
    {
        // The numbers below are places in the card template's element list and must change
        // together with it.
        m_gid = player.role_id;
        var (icon, icons) = (UtilsForUI.GetElementSceneObject(parts, 0)!, UtilsForUI.GetElementSceneObject(parts, 1)!);
        UtilsForUI.GetElementComponent<UiText>(parts, 2)!.Text = PlainName.Of(player.role_name);
        m_num = UtilsForUI.GetElementComponent<UiText>(parts, 3)!;
        m_numBg = UtilsForUI.GetElementComponent<UiImage>(parts, 4)!;
        m_loading = UtilsForUI.GetElementSceneObject(parts, 5)!;
        UtilsForUI.GetElementComponent<UiText>(parts, 6)!.Text = player.level.ToString(CultureInfo.InvariantCulture);
        m_roleBg = UtilsForUI.GetElementSceneObject(parts, 7)!;
        SpriteManager.Instance.SetImage(m_roleBg.Get<UiImage>(), $"pvp_{player.hero_type}", true);
        m_roleBg.Active = false;
        m_loading.Active = true;
        m_numBg.FillAmount = 0;
        icons.Active = pets.Count > 0;
        // Icons that the template already holds are filled first; with two of them and three pets,
        // only the third pet gets a copy.
        for (var i = 0; i < pets.Count; i++)
            ShowPet(i < icons.ChildCount ? icons.Child(i) : UtilsForUI.AddChild(icons, icon.Copy())!, pets[i]);
    }

    public void Update()
    {
        // A reported bar at 0.5 goes to 0.65, 0.8, 0.95 and then 1, where Math.Min holds it. An
        // unreported bar can reach 1 too, and then waits there.
        m_pro = Math.Min(m_pro + (m_isFinish ? LastSteps : RandomSource.Range(LeastStep, MostStep)), 1);
        m_numBg.FillAmount = m_pro;
        var percent = (int)(m_pro * 100);
        if (percent != shownPercent) m_num.Text = string.Create(CultureInfo.InvariantCulture, $"{shownPercent = percent}%");
        if (m_isFinish) Finish(m_gid);
    }

    public void Finish(long gid)
    {
        // The panel hands an id to all its cards, so a card has to ignore those of other fighters.
        if (gid != m_gid) return;
        m_isFinish = true;
        if (m_pro < 1) return;
        m_loading.Active = false;
        m_roleBg.Active = true;
    }

    private static void ShowPet(SceneObject shown, p_player pet)
    {
        var parts = shown.Get<ElementList>()!;
        shown.Active = true;
        UtilsForUI.GetElementComponent<UiText>(parts, 0)!.Text = pet.level.ToString(CultureInfo.InvariantCulture);
        SpriteManager.Instance.SetImage(UtilsForUI.GetElementComponent<UiImage>(parts, 1),
            ScenesManager.Instance.GetConfigPet(pet.hero_type)?.Icon, false);
        // Qualities 0 and 1 share a frame, and those above 4 use the last one.
        SpriteManager.Instance.SetImage(UtilsForUI.GetElementComponent<UiImage>(parts, 2),
            $"chongwukuang_{Math.Clamp(pet.quality, 1, 4)}", false);
    }
}
