using Raylib_cs;

namespace Engine;

/// <summary>Pictures as files. Works without a window.</summary>
public static unsafe class PictureFile
{
    /// <summary>Graphics cards take no larger ones, and the library miscounts the bytes of those far beyond.</summary>
    private const int LongestSide = 16384;

    /// <summary>A PNG or JPEG picture; null when the bytes are neither, damaged, or too large a picture.</summary>
    public static Texture? Read(ReadOnlySpan<byte> file)
    {
        var type = file.StartsWith((ReadOnlySpan<byte>)[0x89, (byte)'P', (byte)'N', (byte)'G']) ? ".png"u8 : ".jpg"u8;
        fixed (byte* kind = type, data = file)
        {
            var image = Raylib.LoadImageFromMemory((sbyte*)kind, data, file.Length);
            if (image.Data is null) return null;
            if (Math.Max(image.Width, image.Height) > LongestSide)
            {
                Raylib.UnloadImage(image);
                return null;
            }
            Raylib.ImageFormat(&image, PixelFormat.UncompressedR8G8B8A8);
            var pixels = new Span<byte>(image.Data, image.Width * image.Height * 4).ToArray();
            var texture = new Texture(image.Width, image.Height, pixels);
            Raylib.UnloadImage(image);
            return texture;
        }
    }

    /// <summary>Four bytes a pixel, rows from the top down, as a PNG file.</summary>
    public static byte[] WritePng(int width, int height, byte[] pixels)
    {
        fixed (byte* data = pixels, kind = ".png\0"u8)
        {
            var image = new Image
            {
                Data = data,
                Width = width,
                Height = height,
                Mipmaps = 1,
                Format = PixelFormat.UncompressedR8G8B8A8,
            };
            int size;
            var file = Raylib.ExportImageToMemory(image, (sbyte*)kind, &size);
            if (file is null) throw new InvalidOperationException($"A picture of {width} × {height} cannot be written.");
            var bytes = new Span<byte>(file, size).ToArray();
            Raylib.MemFree(file);
            return bytes;
        }
    }
}
