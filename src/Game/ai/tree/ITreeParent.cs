namespace GameBase.UtilsExt;

/// <summary>A node that can have children.</summary>
public interface ITreeParent<in TNode>
{
    void addChild(TNode node);
}
