/*
 * Binds OpenGL for the rest of the engine: constants with the numbers that OpenGL defines, and one
 * function pointer for each call that is kept in a field. The first access to a field or to the
 * renderer's name runs the static constructor, which asks SDL for the addresses one after another,
 * and the fields are read-only from then on. Constants are built into their users and don't start
 * it. The calls go straight to the driver without a check of arguments or errors, so the caller
 * must keep the right context current and the pointers it passes valid.
 */
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Engine;

/// <summary>The graphics card's functions, whose addresses the driver gives once the window is open.</summary>
internal static unsafe class Gl
{
    /// <summary>
    /// Each facet takes three indices, so counts given to DrawElements with this mode are corners,
    /// not facets: two facets need 6.
    /// </summary>
    public const int Triangles = 4;
    /// <summary>
    /// These describe the elements of index buffers, vertex attributes and pixels, and must fit the
    /// C# type behind the pointer, such as UnsignedInt for int indices.
    /// </summary>
    public const int UnsignedByte = 0x1401, UnsignedShort = 0x1403, UnsignedInt = 0x1405, Float = 0x1406;
    /// <summary>
    /// A buffer texture in Rgba32F holds one Vector4 per texel, so the three rows of a BoneRows
    /// take three texels.
    /// </summary>
    public const int Texture2D = 0x0DE1, TextureBuffer = 0x8C2A, Rgba = 0x1908, Rgba8 = 0x8058, Rgba32F = 0x8814;
    /// <summary>
    /// The binding of ElementArrayBuffer belongs to the bound vertex array, while that of
    /// ArrayBuffer is global. Bind the vertex array first, or another one's indices are replaced.
    /// </summary>
    public const int ArrayBuffer = 0x8892, ElementArrayBuffer = 0x8893, UniformBuffer = 0x8A11;
    /// <summary>
    /// Only hints about use: StaticDraw for meshes that seldom change, StreamDraw for data that is
    /// replaced in each frame.
    /// </summary>
    public const int StaticDraw = 0x88E4, StreamDraw = 0x88E0;
    /// <summary>
    /// These are switches for Enable and Disable. GlState remembers most of them, so a change made
    /// past it would leave its record wrong.
    /// </summary>
    public const int Blend = 0x0BE2, DepthTest = 0x0B71, CullFace = 0x0B44, StencilTest = 0x0B90, ScissorTest = 0x0C11;
    public const int PolygonOffsetFill = 0x8037, Multisample = 0x809D, AlphaToCoverage = 0x809E;
    /// <summary>
    /// Flags that can be joined with |, for Clear and for the mask of BlitFramebuffer.
    /// </summary>
    public const int ColorBit = 0x4000, DepthBit = 0x0100, StencilBit = 0x0400;
    /// <summary>
    /// Binding to FrameBuffer sets both the reading and the drawing side, whereas the next two set
    /// one side each, as a copy between framebuffers needs.
    /// </summary>
    public const int FrameBuffer = 0x8D40, ReadFrameBuffer = 0x8CA8, DrawFrameBuffer = 0x8CA9, RenderBuffer = 0x8D41;
    /// <summary>
    /// Depth24Stencil8 packs 24 bits of depth and 8 of stencil into one 32-bit value, which is why
    /// a single attachment serves both.
    /// </summary>
    public const int ColorAttachment = 0x8CE0, DepthStencilAttachment = 0x821A, Depth24Stencil8 = 0x88F0,
        FrameBufferComplete = 0x8CD5;
    public const int VertexShader = 0x8B31, FragmentShader = 0x8B30, CompileStatus = 0x8B81, LinkStatus = 0x8B82;
    /// <summary>
    /// ActiveUniforms is asked of GetProgramiv and gives the upper limit for the index in
    /// GetActiveUniform. AllCommands is the condition for FenceSync.
    /// </summary>
    public const int ActiveUniforms = 0x8B86, AllCommands = 0x9117;
    public const int MinFilter = 0x2801, MagFilter = 0x2800, WrapS = 0x2802, WrapT = 0x2803, BaseLevel = 0x813C;
    /// <summary>
    /// LinearMipmapLinear is only valid for MinFilter, and the texture then needs its smaller
    /// levels, for example from GenerateMipmap.
    /// </summary>
    public const int Nearest = 0x2600, Linear = 0x2601, LinearMipmapLinear = 0x2703, ClampToEdge = 0x812F, Repeat = 0x2901;

    /// <summary>
    /// In these types the last argument is the return type. The compiler checks the casts in the
    /// constructor against the fields, but nothing checks either against the driver, so a wrong
    /// signature corrupts the call instead of failing to build.
    /// </summary>
    public static readonly delegate* unmanaged<int, void> Enable, Disable;
    /// <summary>
    /// Source and target factor for the colours, then the same pair for alpha.
    /// </summary>
    public static readonly delegate* unmanaged<int, int, int, int, void> BlendFuncSeparate;
    /// <summary>
    /// CullMode is glCullFace. The name CullFace is taken by the constant that switches culling on
    /// and off.
    /// </summary>
    public static readonly delegate* unmanaged<int, void> DepthFunc, CullMode, FrontFace;
    /// <summary>
    /// OpenGL's booleans are single bytes, so they are passed as 0 or 1 rather than as bool.
    /// </summary>
    public static readonly delegate* unmanaged<byte, void> DepthMask;
    public static readonly delegate* unmanaged<byte, byte, byte, byte, void> ColorMask;
    public static readonly delegate* unmanaged<int, int, uint, void> StencilFunc;
    /// <summary>
    /// The three results are for a failed stencil test, a failed depth test, and success, in this
    /// order.
    /// </summary>
    public static readonly delegate* unmanaged<int, int, int, void> StencilOp;
    public static readonly delegate* unmanaged<float, float, void> PolygonOffset;
    public static readonly delegate* unmanaged<int, int, int, int, void> Viewport, Scissor;
    /// <summary>
    /// Clearing heeds the scissor area and the write masks but not the viewport, so GlState.Clear
    /// sets a scissor area to clear only a part of the target.
    /// </summary>
    public static readonly delegate* unmanaged<int, void> Clear;
    public static readonly delegate* unmanaged<float, float, float, float, void> ClearColor;

    /// <summary>
    /// The first argument is the count of numbers at the pointer. New numbers are never 0, so
    /// callers can use 0 for an object that isn't made yet.
    /// </summary>
    public static readonly delegate* unmanaged<int, uint*, void> GenTextures, DeleteTextures, GenBuffers, DeleteBuffers;
    public static readonly delegate* unmanaged<int, uint*, void> GenVertexArrays, DeleteVertexArrays;
    public static readonly delegate* unmanaged<int, uint*, void> GenFramebuffers, DeleteFramebuffers, GenRenderbuffers,
        DeleteRenderbuffers;
    /// <summary>
    /// The kind of binding comes first, then the object's number. Number 0 unbinds, except that for
    /// a framebuffer it selects the window's own.
    /// </summary>
    public static readonly delegate* unmanaged<int, uint, void> BindTexture, BindBuffer, BindFramebuffer, BindRenderbuffer;
    public static readonly delegate* unmanaged<uint, void> BindVertexArray, UseProgram, DeleteProgram, DeleteShader,
        CompileShader, LinkProgram;
    public static readonly delegate* unmanaged<int, void> ActiveTexture, GenerateMipmap;
    /// <summary>
    /// The arguments are kind, level, stored format, width, height, border, which must be 0, then
    /// format, type and address of the pixels. A null address reserves the texture without filling
    /// it.
    /// </summary>
    public static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexImage2D;
    public static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void> TexSubImage2D;
    public static readonly delegate* unmanaged<int, int, int, void> TexParameteri;
    /// <summary>
    /// Connects a buffer to a texture by number, so FrameGeometry does this once and may still
    /// refill the buffer with BufferData afterwards.
    /// </summary>
    public static readonly delegate* unmanaged<int, int, uint, void> TexBuffer;
    /// <summary>
    /// Sizes are in bytes. Each call replaces the buffer's whole storage, and a null address only
    /// reserves it.
    /// </summary>
    public static readonly delegate* unmanaged<int, nint, void*, int, void> BufferData;
    /// <summary>
    /// Offset and size are in bytes and must lie within the storage that BufferData has reserved.
    /// </summary>
    public static readonly delegate* unmanaged<int, nint, nint, void*, void> BufferSubData;
    public static readonly delegate* unmanaged<int, uint, uint, void> BindBufferBase;
    public static readonly delegate* unmanaged<uint, void> EnableVertexAttribArray;
    /// <summary>
    /// The last argument is a byte offset into the buffer bound to ArrayBuffer at the time of the
    /// call, not an address in memory.
    /// </summary>
    public static readonly delegate* unmanaged<uint, int, int, byte, int, nint, void> VertexAttribPointer;
    /// <summary>
    /// Keeps whole numbers whole for the shader, as bone indices need, so there is no argument for
    /// normalizing.
    /// </summary>
    public static readonly delegate* unmanaged<uint, int, int, int, nint, void> VertexAttribIPointer;
    /// <summary>
    /// The count is in indices but the last argument is in bytes: to start at index 6 with int
    /// indices, pass 24.
    /// </summary>
    public static readonly delegate* unmanaged<int, int, int, nint, void> DrawElements;

    public static readonly delegate* unmanaged<int, uint> CreateShader;
    public static readonly delegate* unmanaged<uint> CreateProgram;
    /// <summary>
    /// Takes several strings and their lengths. If the lengths are null, each string must end with
    /// a zero byte.
    /// </summary>
    public static readonly delegate* unmanaged<uint, int, byte**, int*, void> ShaderSource;
    public static readonly delegate* unmanaged<uint, uint, void> AttachShader;
    public static readonly delegate* unmanaged<uint, int, int*, void> GetShaderiv, GetProgramiv;
    public static readonly delegate* unmanaged<uint, int, int*, byte*, void> GetShaderInfoLog, GetProgramInfoLog;
    public static readonly delegate* unmanaged<uint, uint, int, int*, int*, int*, byte*, void> GetActiveUniform;
    /// <summary>
    /// Gives -1 for a name that the linked program doesn't use. The Uniform calls ignore that place
    /// silently.
    /// </summary>
    public static readonly delegate* unmanaged<uint, byte*, int> GetUniformLocation;
    /// <summary>
    /// A missing block gives uint.MaxValue, not -1 as for a uniform, since the result is unsigned.
    /// </summary>
    public static readonly delegate* unmanaged<uint, byte*, uint> GetUniformBlockIndex;
    public static readonly delegate* unmanaged<uint, uint, uint, void> UniformBlockBinding;
    public static readonly delegate* unmanaged<int, int, void> Uniform1i;
    /// <summary>
    /// The count is in vectors, not floats: two values for Uniform4fv read 8 floats from the
    /// pointer.
    /// </summary>
    public static readonly delegate* unmanaged<int, int, float*, void> Uniform1fv, Uniform2fv, Uniform3fv, Uniform4fv;
    public static readonly delegate* unmanaged<int, int, byte, float*, void> UniformMatrix4fv;

    public static readonly delegate* unmanaged<int, int, int, uint, int, void> FramebufferTexture2D;
    public static readonly delegate* unmanaged<int, int, int, uint, void> FramebufferRenderbuffer;
    public static readonly delegate* unmanaged<int, int, int, int, int, void> RenderbufferStorageMultisample;
    /// <summary>
    /// The result must be compared with FrameBufferComplete, as other values name the reason why
    /// the framebuffer can't be used.
    /// </summary>
    public static readonly delegate* unmanaged<int, int> CheckFramebufferStatus;
    /// <summary>
    /// Both areas are given by two opposite corners, not by a corner and a size. Copies of depth or
    /// stencil need the Nearest filter.
    /// </summary>
    public static readonly delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void> BlitFramebuffer;
    /// <summary>
    /// Rows arrive from the bottom up, and the memory at the pointer must have room for the whole
    /// area.
    /// </summary>
    public static readonly delegate* unmanaged<int, int, int, int, int, int, void*, void> ReadPixels;
    public static readonly delegate* unmanaged<int> GetError;
    /// <summary>
    /// Flush returns without waiting for the commands to be done, while Finish blocks until they
    /// are.
    /// </summary>
    public static readonly delegate* unmanaged<void> Flush, Finish;
    /// <summary>
    /// The handle it returns must go to DeleteSync once it is no longer needed.
    /// </summary>
    public static readonly delegate* unmanaged<int, int, nint> FenceSync;
    public static readonly delegate* unmanaged<nint, void> DeleteSync;

    /// <summary>Runs at the first use, which must be after the window was opened.</summary>
    static Gl()
    {
        // If any lookup here throws, the runtime wraps the exception in a
        // TypeInitializationException and throws it again at each later use, so one missing
        // function makes the whole class unusable.
        Enable = (delegate* unmanaged<int, void>)Find("glEnable");
        Disable = (delegate* unmanaged<int, void>)Find("glDisable");
        BlendFuncSeparate = (delegate* unmanaged<int, int, int, int, void>)Find("glBlendFuncSeparate");
        DepthFunc = (delegate* unmanaged<int, void>)Find("glDepthFunc");
        CullMode = (delegate* unmanaged<int, void>)Find("glCullFace");
        FrontFace = (delegate* unmanaged<int, void>)Find("glFrontFace");
        DepthMask = (delegate* unmanaged<byte, void>)Find("glDepthMask");
        ColorMask = (delegate* unmanaged<byte, byte, byte, byte, void>)Find("glColorMask");
        StencilFunc = (delegate* unmanaged<int, int, uint, void>)Find("glStencilFunc");
        StencilOp = (delegate* unmanaged<int, int, int, void>)Find("glStencilOp");
        PolygonOffset = (delegate* unmanaged<float, float, void>)Find("glPolygonOffset");
        Viewport = (delegate* unmanaged<int, int, int, int, void>)Find("glViewport");
        Scissor = (delegate* unmanaged<int, int, int, int, void>)Find("glScissor");
        Clear = (delegate* unmanaged<int, void>)Find("glClear");
        ClearColor = (delegate* unmanaged<float, float, float, float, void>)Find("glClearColor");

        GenTextures = (delegate* unmanaged<int, uint*, void>)Find("glGenTextures");
        DeleteTextures = (delegate* unmanaged<int, uint*, void>)Find("glDeleteTextures");
        GenBuffers = (delegate* unmanaged<int, uint*, void>)Find("glGenBuffers");
        DeleteBuffers = (delegate* unmanaged<int, uint*, void>)Find("glDeleteBuffers");
        GenVertexArrays = (delegate* unmanaged<int, uint*, void>)Find("glGenVertexArrays");
        DeleteVertexArrays = (delegate* unmanaged<int, uint*, void>)Find("glDeleteVertexArrays");
        GenFramebuffers = (delegate* unmanaged<int, uint*, void>)Find("glGenFramebuffers");
        DeleteFramebuffers = (delegate* unmanaged<int, uint*, void>)Find("glDeleteFramebuffers");
        GenRenderbuffers = (delegate* unmanaged<int, uint*, void>)Find("glGenRenderbuffers");
        DeleteRenderbuffers = (delegate* unmanaged<int, uint*, void>)Find("glDeleteRenderbuffers");
        BindTexture = (delegate* unmanaged<int, uint, void>)Find("glBindTexture");
        BindBuffer = (delegate* unmanaged<int, uint, void>)Find("glBindBuffer");
        BindFramebuffer = (delegate* unmanaged<int, uint, void>)Find("glBindFramebuffer");
        BindRenderbuffer = (delegate* unmanaged<int, uint, void>)Find("glBindRenderbuffer");
        BindVertexArray = (delegate* unmanaged<uint, void>)Find("glBindVertexArray");
        UseProgram = (delegate* unmanaged<uint, void>)Find("glUseProgram");
        DeleteProgram = (delegate* unmanaged<uint, void>)Find("glDeleteProgram");
        DeleteShader = (delegate* unmanaged<uint, void>)Find("glDeleteShader");
        CompileShader = (delegate* unmanaged<uint, void>)Find("glCompileShader");
        LinkProgram = (delegate* unmanaged<uint, void>)Find("glLinkProgram");
        ActiveTexture = (delegate* unmanaged<int, void>)Find("glActiveTexture");
        GenerateMipmap = (delegate* unmanaged<int, void>)Find("glGenerateMipmap");
        TexImage2D = (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)Find("glTexImage2D");
        TexSubImage2D = (delegate* unmanaged<int, int, int, int, int, int, int, int, void*, void>)Find("glTexSubImage2D");
        TexParameteri = (delegate* unmanaged<int, int, int, void>)Find("glTexParameteri");
        TexBuffer = (delegate* unmanaged<int, int, uint, void>)Find("glTexBuffer");
        BufferData = (delegate* unmanaged<int, nint, void*, int, void>)Find("glBufferData");
        BufferSubData = (delegate* unmanaged<int, nint, nint, void*, void>)Find("glBufferSubData");
        BindBufferBase = (delegate* unmanaged<int, uint, uint, void>)Find("glBindBufferBase");
        EnableVertexAttribArray = (delegate* unmanaged<uint, void>)Find("glEnableVertexAttribArray");
        VertexAttribPointer = (delegate* unmanaged<uint, int, int, byte, int, nint, void>)Find("glVertexAttribPointer");
        VertexAttribIPointer = (delegate* unmanaged<uint, int, int, int, nint, void>)Find("glVertexAttribIPointer");
        DrawElements = (delegate* unmanaged<int, int, int, nint, void>)Find("glDrawElements");

        CreateShader = (delegate* unmanaged<int, uint>)Find("glCreateShader");
        CreateProgram = (delegate* unmanaged<uint>)Find("glCreateProgram");
        ShaderSource = (delegate* unmanaged<uint, int, byte**, int*, void>)Find("glShaderSource");
        AttachShader = (delegate* unmanaged<uint, uint, void>)Find("glAttachShader");
        GetShaderiv = (delegate* unmanaged<uint, int, int*, void>)Find("glGetShaderiv");
        GetProgramiv = (delegate* unmanaged<uint, int, int*, void>)Find("glGetProgramiv");
        GetShaderInfoLog = (delegate* unmanaged<uint, int, int*, byte*, void>)Find("glGetShaderInfoLog");
        GetProgramInfoLog = (delegate* unmanaged<uint, int, int*, byte*, void>)Find("glGetProgramInfoLog");
        GetActiveUniform = (delegate* unmanaged<uint, uint, int, int*, int*, int*, byte*, void>)Find("glGetActiveUniform");
        GetUniformLocation = (delegate* unmanaged<uint, byte*, int>)Find("glGetUniformLocation");
        GetUniformBlockIndex = (delegate* unmanaged<uint, byte*, uint>)Find("glGetUniformBlockIndex");
        UniformBlockBinding = (delegate* unmanaged<uint, uint, uint, void>)Find("glUniformBlockBinding");
        Uniform1i = (delegate* unmanaged<int, int, void>)Find("glUniform1i");
        Uniform1fv = (delegate* unmanaged<int, int, float*, void>)Find("glUniform1fv");
        Uniform2fv = (delegate* unmanaged<int, int, float*, void>)Find("glUniform2fv");
        Uniform3fv = (delegate* unmanaged<int, int, float*, void>)Find("glUniform3fv");
        Uniform4fv = (delegate* unmanaged<int, int, float*, void>)Find("glUniform4fv");
        UniformMatrix4fv = (delegate* unmanaged<int, int, byte, float*, void>)Find("glUniformMatrix4fv");

        FramebufferTexture2D = (delegate* unmanaged<int, int, int, uint, int, void>)Find("glFramebufferTexture2D");
        FramebufferRenderbuffer = (delegate* unmanaged<int, int, int, uint, void>)Find("glFramebufferRenderbuffer");
        RenderbufferStorageMultisample =
            (delegate* unmanaged<int, int, int, int, int, void>)Find("glRenderbufferStorageMultisample");
        CheckFramebufferStatus = (delegate* unmanaged<int, int>)Find("glCheckFramebufferStatus");
        BlitFramebuffer = (delegate* unmanaged<int, int, int, int, int, int, int, int, int, int, void>)Find("glBlitFramebuffer");
        ReadPixels = (delegate* unmanaged<int, int, int, int, int, int, void*, void>)Find("glReadPixels");
        GetError = (delegate* unmanaged<int>)Find("glGetError");
        Flush = (delegate* unmanaged<void>)Find("glFlush");
        Finish = (delegate* unmanaged<void>)Find("glFinish");
        FenceSync = (delegate* unmanaged<int, int, nint>)Find("glFenceSync");
        DeleteSync = (delegate* unmanaged<nint, void>)Find("glDeleteSync");
    }

    /// <summary>The driver's name for the graphics card.</summary>
    public static string RendererName
    {
        get
        {
            // No field holds glGetString, so it is looked up at each read. The driver owns the
            // text, which is copied into a string, and a null address becomes an empty one.
            const int rendererName = 0x1F01;
            return Marshal.PtrToStringUTF8(((delegate* unmanaged<int, nint>)Find("glGetString"))(rendererName)) ?? "";
        }
    }

    /// <summary>
    /// SDL gives 0 for a function it can't find. Throwing here names the function, where calling
    /// address 0 later would crash the process.
    /// </summary>
    private static nint Find(string name) => SDL_GL_GetProcAddress(name) is var found and not 0 ? found
        : throw new NotSupportedException($"The graphics driver lacks {name}.");
}
