/*
 * Receives a story node column by column: the int overload of Set stores numbers and the flag, the
 * object overload text and arrays. MCNodeInfo.Read reads a list of these records, and MCNode's
 * constructor turns each into a running node.
 */
namespace DAruviva;

/// <summary>A node as story files store it. Class and members have the names used there.</summary>
[Serializable]
public sealed class MCNodeSerialize : StreamRecord
{
    /// <summary>
    /// A column's position here, counted from 0, is its case number in Set; parent, for example, is
    /// 8.
    /// </summary>
    public static readonly RecordKind Kind = new("DAruviva.MCNodeSerialize",
        "title:text mid:int mcType:int isOn:int pos:float[] rot:float[] value:text value2:text "
        + "parent:int[] child:int[] points:float[]",
        static () => new MCNodeSerialize());

    public string title = "";
    public int mid;
    public NodeType mcType;
    public bool isOn;
    /// <summary>
    /// Three zeros, so that MCNode can read indices 0 to 2 even if the column is never set.
    /// </summary>
    public float[] pos = new float[3];
    public float[] rot = new float[3];
    public string value = "";
    public string value2 = "";
    public List<int> parent = [];
    public List<int> child = [];
    public List<float[]> points = [];

    public override void Set(int column, int value)
    {
        switch (column)
        {
            case 1: mid = value; break;
            case 2: mcType = (NodeType)value; break;
            case 3: isOn = value != 0; break;
            default: base.Set(column, value); break;
        }
    }

    public override void Set(int column, object value)
    {
        switch (column)
        {
            case 0: title = (string)value; break;
            case 4: pos = (float[])value; break;
            case 5: rot = (float[])value; break;
            case 6: this.value = (string)value; break;
            case 7: value2 = (string)value; break;
            case 8: parent = [.. (int[])value]; break;
            case 9: child = [.. (int[])value]; break;
            // Each element must be a float[] with at least three numbers, since MCNode makes a
            // vector of it.
            case 10: points = [.. ((object[])value).Cast<float[]>()]; break;
            default: base.Set(column, value); break;
        }
    }
}
