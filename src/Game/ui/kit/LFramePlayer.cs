namespace Lui;

/// <summary>Plays the built-in sprites of a folder on its object's image, in a loop.</summary>
[ForScripts]
public abstract partial class LFramePlayer : Component
{
    /// <summary>Sprites in a second.</summary>
    [Stored] public float fps = 15;
    [Stored] public bool isPlayOnwake;

    /// <summary>The folder of the sprites.</summary>
    [Stored] public string path = "";

    private UiImage? _comImage;
    private Sprite[] _spriteArr = [];
    private string _loadedPath = "";
    private float _time;
    private int _currentIndex;
    private bool _isPlaying;

    /// <summary>
    /// Loads the folder's sprites and starts with the first one. If they are loaded already, playing continues.
    /// </summary>
    public void loadTexture()
    {
        if (path == _loadedPath) return;
        (_loadedPath, _spriteArr, _currentIndex, _time) = (path, BuiltIn.LoadFolder<Sprite>(path), 0, 0);
    }

    public void play()
    {
        _isPlaying = true;
        Show();
    }

    public void pause() => _isPlaying = false;

    /// <summary>Stops and shows the first sprite.</summary>
    public void stop()
    {
        _isPlaying = false;
        _currentIndex = 0;
        Show();
    }

    protected override void OnStart()
    {
        if (!isPlayOnwake) return;
        loadTexture();
        play();
    }

    protected override void OnStep()
    {
        if (!_isPlaying || _spriteArr.Length == 0) return;
        Show();
        _time += Clock.FrameTime;
        if (_time < 1 / fps) return;
        _time = 0;
        _currentIndex = (_currentIndex + 1) % _spriteArr.Length;
    }

    private void Show()
    {
        _comImage ??= Get<UiImage>();
        if (_spriteArr.Length > 0) _comImage?.Sprite = _spriteArr[_currentIndex];
    }
}

[ForScripts]
public sealed class LMovieClip : LFramePlayer;

/// <summary>Like `LFramePlayer`, under the name that templates use.</summary>
public sealed class LFrameAnimation : LFramePlayer;
