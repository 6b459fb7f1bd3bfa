/// <summary>An entry of the notice board: the title on its tab, and the text.</summary>
public sealed record NoticeInfo(string name = "", string content = "");
