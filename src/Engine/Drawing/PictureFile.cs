using System.Buffers.Binary;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Reads and writes picture files. Works without a window.</summary>
public static unsafe class PictureFile
{
    /// <summary>The largest size that graphics cards support.</summary>
    private const int LongestSide = 16384;

    /// <summary>Red, green, blue and alpha, in this order.</summary>
    private static readonly SDL_PixelFormat FourBytes =
        BitConverter.IsLittleEndian ? SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888 : SDL_PixelFormat.SDL_PIXELFORMAT_RGBA8888;

    /// <summary>Reads a PNG file; null for invalid, damaged or too large pictures.</summary>
    public static Texture? Read(ReadOnlySpan<byte> file)
    {
        const int widthPlace = 16, heightPlace = 20, sizesEnd = 24;
        if (file.Length < sizesEnd) return null;
        var width = BinaryPrimitives.ReadUInt32BigEndian(file[widthPlace..]);
        var height = BinaryPrimitives.ReadUInt32BigEndian(file[heightPlace..]);
        if (Math.Max(width, height) > LongestSide) return null;
        fixed (byte* data = file)
        {
            var read = SDL_LoadPNG_IO(SDL_IOFromConstMem((nint)data, (nuint)file.Length), closeio: true);
            if (read is null) return null;
            var picture = SDL_ConvertSurface(read, FourBytes);
            SDL_DestroySurface(read);
            if (picture is null) return null;
            var pixels = new Span<byte>((void*)picture->pixels, picture->w * picture->h * 4).ToArray();
            var texture = new Texture(picture->w, picture->h, pixels);
            SDL_DestroySurface(picture);
            return texture;
        }
    }

    /// <summary>Writes a PNG file from four bytes for each pixel, with rows from top to bottom.</summary>
    public static byte[] WritePng(int width, int height, byte[] pixels)
    {
        fixed (byte* data = pixels)
        {
            var picture = SDL_CreateSurfaceFrom(width, height, FourBytes, (nint)data, width * 4);
            var file = SDL_IOFromDynamicMem();
            try
            {
                if (!SDL_SavePNG_IO(picture, file, false))
                    throw new InvalidOperationException($"A picture of {width} × {height} cannot be written: {SDL_GetError()}.");
                var bytes = new byte[SDL_GetIOSize(file)];
                SDL_SeekIO(file, 0, SDL_IOWhence.SDL_IO_SEEK_SET);
                fixed (byte* target = bytes) SDL_ReadIO(file, (nint)target, (nuint)bytes.Length);
                return bytes;
            }
            finally
            {
                SDL_CloseIO(file);
                SDL_DestroySurface(picture);
            }
        }
    }
}
