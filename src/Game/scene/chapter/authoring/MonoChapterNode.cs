/*
 * Stores a chapter node's own text with its object in a scene.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterNode() : MonoChapter<ChapterNode>(new ChapterNode());
