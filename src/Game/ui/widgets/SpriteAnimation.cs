using System.Globalization;

namespace com.game.uiBase;

/// <summary>Shows numbered sprites one after another, from 1 to the last, in a loop.</summary>
[ForScripts]
public sealed class SpriteAnimation : Component
{
    private UiImage? _image;
    private string _nameFormat = "";
    private int _beginIndex;
    private int _endIndex;

    /// <summary>Seconds for each sprite.</summary>
    private float _rate;
    private float _mDelta;
    private int _addIndex;
    private bool _isPlay;

    /// <summary>Reads names and numbers from a row of the "SpriteAnimation" table.</summary>
    public void InitById(int id, float fps)
    {
        var row = ConfigHelper<ConfigSerDataSpriteAnimation>.Default[id]!;
        Init(row.NameFormat, row.BeginIndex, row.EndIndex, fps);
    }

    /// <param name="nameFormat">The sprites' names, with "{0}" for the number.</param>
    /// <param name="begin">The sprite that is shown until the animation plays.</param>
    public void Init(string nameFormat, int begin, int end, float fps)
    {
        (_nameFormat, _beginIndex, _endIndex, _rate) = (nameFormat, begin, end, 1 / fps);
        Reset();
    }

    public void Play() => _isPlay = true;

    public void Pause() => _isPlay = false;

    public void Reset()
    {
        (_isPlay, _mDelta, _addIndex) = (false, 0, 0);
        Show(_beginIndex);
    }

    protected override void OnCreate() => _image = Get<UiImage>();

    protected override void OnStep()
    {
        if (!_isPlay) return;
        _mDelta += Clock.FrameTime;
        var index = (int)MathF.Ceiling(_mDelta / _rate);
        if (index == _addIndex) return;
        _addIndex = index;
        Show(index);
    }

    private void Show(int index)
    {
        if (index >= _endIndex) (index, _mDelta) = (_endIndex, 0);
        SpriteManager.Instance.SetImage(_image, string.Format(CultureInfo.InvariantCulture, _nameFormat, index), false);
    }
}
