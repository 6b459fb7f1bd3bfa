/// <summary>The banner of a showcase: the entity's figure and a text about it.</summary>
public sealed partial class ShowImportantEntity
{
    private const string CaptionPanel = "Prefab/UI/Other/ShowImportantEntity";
    private const int BannerSound = 319;
    /// <summary>
    /// Only an upper limit: `ShowBanner` stops the blur at the first moment without the effect, and
    /// `End` stops it in any case.
    /// </summary>
    private const float BlurSeconds = 100;

    private LookDataForLua look = new();
    private string m_effectName = "";
    private string m_des = "";
    private UIEffectForCore? m_effect;
    private SceneObject? m_effectGO;
    private SceneObject? m_effectDesGO;
    private bool isPlayingUISound;

    private void LoadBanner() => m_effect = new UIEffectForCore(
        m_effectName, (int)ViewLayers.ImportantEntityBaseLayer, ViewTree.ImportantEntityUICanvas, Vector3.Zero, FillBanner);

    /// <summary>
    /// Called at each step of the camera. Until both the figure and the caption have loaded it does
    /// nothing, so sound and blur wait for them too.
    /// </summary>
    private void ShowBanner(CameraParameter to)
    {
        if (m_effectGO.IfExists() is not { } banner || m_effectDesGO.IfExists() is not { } caption) return;
        if (to.showEffect)
        {
            // Once per showcase: the flag stays set until `ClearEffect`, so a banner that hides
            // and returns is silent.
            if (!isPlayingUISound) AudioManager.Instance.PlayUISound(BannerSound);
            isPlayingUISound = true;
            Cameras.SetCameraGaussBlur(BlurSeconds, downsample: 1, blurSize: 3, blurIterations: 2, intensity: 1);
        }
        else
        {
            Cameras.StopCameraGaussBlur();
        }
        banner.SetActiveExt(to.showEffect);
        caption.SetActiveExt(to.showTxt);
    }

    private void FillBanner(SceneObject banner)
    {
        m_effectGO = banner;
        banner.Active = false;
        UIModelManager.Instance.ShowModel(new UIModelData { key = ModelKey, parent = banner.Child(0), lookDataForLua = look });
        ResourceManager.Instance.LoadAsset<Template>(AssetType.UIPrefab, CaptionPanel, template =>
        {
            // The showcase may have ended during the load, and `ClearEffect` has then destroyed
            // the banner that would hold the caption.
            if (template is null || !banner.Exists()) return;
            m_effectDesGO = UtilsForUI.AddPanel(banner, template.Copy());
            m_effectDesGO.GetBelow<UiText>(hiddenToo: true)!.Text = m_des;
            m_effectDesGO.Active = false;
        });
    }

    /// <summary>
    /// Sets the offset instead of adding it, so shakes don't pile up and zero brings the banner
    /// back to rest.
    /// </summary>
    private void MoveBanner(Vector3 offset) => m_effectGO.IfExists()?.LocalPosition = offset;

    private void ClearEffect()
    {
        // A field that is set shows that its load got through, so only then is there something to
        // release. The plain null checks also hold for objects that are already destroyed.
        if (m_effectDesGO is not null) ResourceManager.Instance.UnloadAsset(AssetType.UIPrefab, CaptionPanel);
        if (m_effectGO is not null) UIModelManager.Instance.DisposeModel(ModelKey);
        m_effect?.UnloadUIEffect();
        m_effectGO?.Destroy();
        (m_effect, m_effectGO, m_effectDesGO, isPlayingUISound) = (null, null, null, false);
    }

    private static void SetOtherUIActive(bool active)
    {
        ViewTree.MainUICanvas.SetActiveExt(active);
        ViewTree.FirstUICanvas.SetActiveExt(active);
        ViewTree.SecondUICanvas.SetActiveExt(active);
        ViewTree.ThirdUICanvas.SetActiveExt(active);
        UISkillModel.SetActive(active);
        if (active) return;
        // With the other canvases hidden, the scene must still show behind the banner: the main
        // camera draws it, and clearing only depth keeps its picture.
        ViewTree.UICamera?.Clear = ClearMode.Depth;
        CameraManager.Instance.mainCamera!.Enabled = true;
    }
}
