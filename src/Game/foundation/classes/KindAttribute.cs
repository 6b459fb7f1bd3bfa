namespace GameBase.UtilsExt;

/// <summary>The numbers under which a listed class is found. The build fails where the class cannot be made.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public abstract class KindAttribute(params int[] kinds) : Attribute
{
    public int[] Kinds => kinds;
}
