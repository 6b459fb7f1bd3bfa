/// <summary>An entry of the notice board: the title on its tab, and its text.</summary>
public sealed record NoticeInfo(string name = "", string content = "");
