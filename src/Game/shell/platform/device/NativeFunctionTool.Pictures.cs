/// <summary>Saves pictures of the screen and of render textures as files.</summary>
public sealed partial class NativeFunctionTool
{
    /// <summary>The file is written to the persistent folder after the next frame is drawn.</summary>
    public void CaptureScreen(string picName) => Screenshot.Save(PathOf(picName));

    /// <summary>Takes a new screenshot and passes it to the script function as a texture.</summary>
    public void LoadSharePic(LuaFunction cb, string picName)
    {
        FileTools.DeleteFile(PathOf(picName));
        CaptureScreen(picName);
        StartRoutine(ReadSharePic(cb, PathOf(picName)));
    }

    /// <summary>Scales a texture and saves it like <see cref="SavePNG"/>.</summary>
    public bool SaveRenderTextureToPNG(Texture inputTex, int width, int height, string contents, string pngName)
    {
        var scaled = RenderTexture.Borrow(width, height);
        try
        {
            scaled.Fill(inputTex);
            return SavePNG(scaled, contents, pngName);
        }
        finally
        {
            scaled.Return();
        }
    }

    /// <param name="contents">The folder, which is created if it is missing.</param>
    /// <param name="pngName">The file's name without extension.</param>
    public bool SavePNG(RenderTexture rt, string contents, string pngName)
    {
        var picture = rt.Read();
        Directory.CreateDirectory(contents);
        SafeFile.Write($"{contents}/{pngName}.png", PictureFile.WritePng(picture.Width, picture.Height, picture.Pixels!));
        picture.Destroy();
        return true;
    }

    private static string PathOf(string picName) => AppFolders.Persistent + "/" + picName;

    private static IEnumerator<Wait> ReadSharePic(LuaFunction cb, string path)
    {
        var address = "file:///" + path.TrimStart('/');
        Log("filePath=" + address);
        // The file appears only once it is complete.
        while (!File.Exists(path)) yield return Wait.NextFrame;
        using var request = new UrlRequest(address);
        yield return Wait.Until(request);
        if (request.Error is { } error) EngineLog.Error(error);
        else if (PictureFile.Read(request.Bytes) is { } picture) cb.Call(picture);
        else EngineLog.Error($"{path} holds no picture.");
    }
}
