/// <summary>The notice board, with a tab for each notice and its text next to the tabs.</summary>
public sealed partial class UpdateWorkPanel2
{
    /// <summary>Shown if no notices can be loaded.</summary>
    private const string DefaultConfig = "[{\"name\": \"系统公告\",\"content\":\" \"}]";

    /// <summary>The address of a development server; the start-up flags name the real one.</summary>
    private const string DevelopmentUrl = "http://127.0.0.1/web/admin/notice.php";

    /// <summary>The space between the text and the edges of the scrolled area.</summary>
    private const float TextMargin = 40;

    private static readonly Vector2 TabSize = new(210, 90);

    private readonly List<UiToggle> tabs = [];

    [Stored] private SceneObject noticeView = null!;
    [Stored] private UiRect tabContainer = null!;
    [Stored] private UiToggle tabTemplate = null!;
    [Stored] private UiText noticeText = null!;
    [Stored] private UiRect noticeContent = null!;
    [Stored] private UiButton closeButton = null!;

    private static string ConfigTxtPath => AppFolders.Persistent + "/updateWorkConfig.txt";

    private IEnumerator<Wait> FetchNotices()
    {
        var board = GameDefine.UpdateWorkNoticeDownloadUrl is { Length: > 0 } named ? named : DevelopmentUrl;
        var channel = $"{GameDefine.Identification}_{SDK.Instance.channel}";
        var url = $"{board}?channel={Uri.EscapeDataString(channel)}";
        EngineLog.Info(url);
        using var request = new UrlRequest(url);
        yield return Wait.Until(request);
        var text = request.Text.Length > 0 ? request.Text : DefaultConfig;
        FileTools.WriteText2(ConfigTxtPath, text, withBom: true);
        EngineLog.Info("configStr:" + text);
        ShowNotices([.. new JsonNode(Json.Deserialize(text)).toList()
            .Select(static entry => new NoticeInfo(entry["name"].toString(), entry["content"].toString()))]);
    }

    private void ShowNotices(List<NoticeInfo> notices)
    {
        while (tabs.Count > notices.Count)
        {
            tabs[^1].Object.Destroy();
            tabs.RemoveAt(tabs.Count - 1);
        }
        while (tabs.Count < notices.Count)
        {
            var tab = tabTemplate.Object.Copy(tabContainer.Object);
            tab.LocalScale = Vector3.One;
            tab.Active = true;
            tabs.Add(tab.Get<UiToggle>()!);
        }
        for (var i = 0; i < tabs.Count; i++)
        {
            var notice = notices[i];
            tabs[i].Object.GetBelow<UiText>(hiddenToo: true)!.Text = notice.name;
            tabs[i].Changed = isOn =>
            {
                if (isOn) ShowNotice(notice);
            };
        }
        if (tabs.Count == 0) return;
        tabs[0].IsOn = true;
        ShowNotice(notices[0]);
        tabContainer.Size = new Vector2(TabSize.X, tabs.Count * (TabSize.Y + 1));
    }

    private void ShowNotice(NoticeInfo notice)
    {
        noticeText.Text = notice.content;
        noticeContent.Height = noticeText.PreferredHeight + TextMargin;
        // Otherwise a short notice after a long one could be out of sight.
        noticeContent.AnchoredPosition = Vector2.Zero;
    }
}
