/*
 * Stores a chapter root's own text with its object in a scene.
 */
namespace MORV.SceneExt;

public sealed class MonoChapterRoot() : MonoChapter<ChapterRoot>(new ChapterRoot());
