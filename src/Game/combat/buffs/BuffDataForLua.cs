namespace MORV.EntityExt.Buffers;

/// <summary>A buff's icon, as panels and name plates show it.</summary>
[ForScripts]
public sealed class BuffDataForLua
{
    public int id;

    /// <summary>1 for a helpful buff, 2 for a harmful one.</summary>
    public int type;
    public float startTime;
    public string icon = "";
    public int num;
    public float cd;
    public float cdMax;
    public string name = "";
    public string des = "";

    public override string ToString() =>
        string.Format("Id:{0}, Name:{1} Type:{2}, Icon:{3}, Num:{4}, STime:{5}", id, name, type, icon, num, startTime);
}
