/// <summary>A fighter's buffs, with a number on stacked ones.</summary>
public sealed class BuffIconList : IconStrip
{
    private const int Most = 6;
    private const string Frame = "icon_BUFF_mengban";

    public BuffIconList(SceneObject content) : base(content, Most) =>
        SpriteManager.Instance.SetImage1(Background(0), Frame);

    public void SetBuffIconList(List<BuffDataForLua>? list)
    {
        // A null list asks for 0 icons, and the loop follows the count that Show returns, not the
        // length of the list.
        var count = Show(list?.Count ?? 0);
        for (var i = 0; i < count; i++)
        {
            var buff = list![i];
            SpriteManager.Instance.SetImage1(Icon(i), buff.icon);
            // The empty text also removes a number that an earlier buff left here.
            Mark(i).Get<UiText>()!.Text = buff.num >= 2 ? buff.num.ToString() : "";
        }
    }
}
