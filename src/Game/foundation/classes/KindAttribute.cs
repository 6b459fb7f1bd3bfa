namespace GameBase.UtilsExt;

/// <summary>The numbers of a listed class. The build fails if the class can't be created.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public abstract class KindAttribute(params int[] kinds) : Attribute
{
    public int[] Kinds => kinds;
}
