namespace GameBase.UtilsExt;

/// <summary>A tree's node that can hold others.</summary>
public interface ITreeParent<in TNode>
{
    void addChild(TNode node);
}
