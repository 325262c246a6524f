/*
 * Holds the table's OpenGL entry points as raw function pointers in static fields, together with
 * the constants passed to them. Load fills the fields through a short-lived Driver, which asks the
 * system's loader for each name and falls back to the library's own exports. It then reads the
 * renderer's name to set IsSoftware and to decide on the one optional function. Until Load has run
 * with a current context the pointers are null and must not be called. Calls go straight to the
 * driver with no checks in between, so argument types, order and buffer sizes are the caller's
 * duty.
 */
using System.Runtime.InteropServices;

namespace Lumora.Desktop.Render;

/// <summary>
/// The OpenGL 3.3 functions used for the table, loaded by name once the window has a context. They are called directly because Skia
/// shares the context: a wrapper that caches state would miss Skia's changes.
/// </summary>
static unsafe class Gl
{
    // Names as in the OpenGL registry, without their prefix.
    public const uint Triangles = 0x0004,
        Texture2D = 0x0DE1,
        Texture0 = 0x84C0,
        Rgba = 0x1908,
        Bgra = 0x80E1,
        Rgba8 = 0x8058,
        Red = 0x1903,
        R8 = 0x8229,
        UnsignedByte = 0x1401,
        UnsignedShort = 0x1403,
        Float = 0x1406,
        Framebuffer = 0x8D40,
        ReadFramebuffer = 0x8CA8,
        DrawFramebuffer = 0x8CA9,
        Renderbuffer = 0x8D41,
        ColorAttachment = 0x8CE0,
        DepthStencilAttachment = 0x821A,
        Depth24Stencil8 = 0x88F0,
        FramebufferComplete = 0x8CD5,
        ColorBit = 0x4000,
        DepthBit = 0x0100,
        Nearest = 0x2600,
        Linear = 0x2601,
        LinearMipmapLinear = 0x2703,
        TextureMinFilter = 0x2801,
        TextureMagFilter = 0x2800,
        TextureWrapS = 0x2802,
        TextureWrapT = 0x2803,
        TextureMaxLevel = 0x813D,
        TextureSwizzleG = 0x8E43,
        TextureSwizzleB = 0x8E44,
        Repeat = 0x2901,
        ClampToEdge = 0x812F,
        ArrayBuffer = 0x8892,
        ElementArrayBuffer = 0x8893,
        StaticDraw = 0x88E4,
        StreamDraw = 0x88E0,
        DepthTest = 0x0B71,
        CullFaceMode = 0x0B44,
        Blend = 0x0BE2,
        ScissorTest = 0x0C11,
        StencilTest = 0x0B90,
        Front = 0x0404,
        Back = 0x0405,
        Clockwise = 0x0900,
        CounterClockwise = 0x0901,
        SourceAlpha = 0x0302,
        OneMinusSourceAlpha = 0x0303,
        LessEqual = 0x0203,
        Add = 0x8006,
        Max = 0x8008,
        VertexShader = 0x8B31,
        FragmentShader = 0x8B30,
        CompileStatus = 0x8B81,
        LinkStatus = 0x8B82,
        UnpackAlignment = 0x0CF5,
        UnpackRowLength = 0x0CF2,
        PackAlignment = 0x0D05,
        PackRowLength = 0x0D02,
        RendererName = 0x1F01,
        Multisample = 0x809D,
        MaxSamples = 0x8D57,
        SrgbFramebuffer = 0x8DB9;

    /// <summary>
    /// Functions are grouped by signature, not by purpose, because one declaration gives its type
    /// to the whole list. A new function belongs in the group with exactly its parameters, and
    /// needs its own line in Load, or it stays null.
    /// </summary>
    public static delegate* unmanaged<uint, void> Enable,
        Disable,
        CullFace,
        FrontFace,
        DepthFunc,
        Clear,
        ActiveTexture,
        UseProgram,
        BindVertexArray,
        BlendEquation,
        CompileShader,
        LinkProgram,
        DeleteShader,
        DeleteProgram,
        EnableVertexAttribArray;
    /// <summary>
    /// OpenGL's booleans are one byte wide, hence byte: 0 is false and 1 is true. The mask also
    /// applies to Clear, so with depth writes off a clear leaves the depth buffer as it was.
    /// </summary>
    public static delegate* unmanaged<byte, void> DepthMask;
    /// <summary>
    /// Like the depth mask, this one limits Clear as well as drawing.
    /// </summary>
    public static delegate* unmanaged<byte, byte, byte, byte, void> ColorMask;
    /// <summary>
    /// For the Bind functions, name 0 removes the binding, except that BindFramebuffer with 0
    /// selects the context's default framebuffer. VertexAttribDivisor takes the attribute first and
    /// then the number of instances per step; 0 steps once per vertex.
    /// </summary>
    public static delegate* unmanaged<uint, uint, void> BlendFunc,
        BindTexture,
        BindFramebuffer,
        BindRenderbuffer,
        BindBuffer,
        BindSampler,
        AttachShader,
        DetachShader,
        VertexAttribDivisor;
    /// <summary>
    /// Both take x, y, width and height in pixels, with the origin at the lower left corner, unlike
    /// Skia's rectangles, which start at the top.
    /// </summary>
    public static delegate* unmanaged<int, int, int, int, void> Viewport,
        Scissor;
    public static delegate* unmanaged<float, float, float, float, void> ClearColor;
    /// <summary>
    /// Blocks until the driver has completed all earlier commands, so a call in every frame costs
    /// the overlap of processor and graphics card.
    /// </summary>
    public static delegate* unmanaged<void> Finish;

    /// <summary>Newer than OpenGL 3.3, so it is loaded only for llvmpipe, which always has it. Null otherwise.</summary>
    public static delegate* unmanaged<void> ReleaseShaderCompiler;
    /// <summary>
    /// The text ends with a zero byte and belongs to the driver, so it must not be freed.
    /// </summary>
    public static delegate* unmanaged<uint, byte*> GetString;
    /// <summary>
    /// Writes as many integers as the queried value has, without knowing the size of the target, so
    /// the caller must provide enough room.
    /// </summary>
    public static delegate* unmanaged<uint, int*, void> GetIntegerv;
    /// <summary>
    /// Returns a recorded error and clears it; 0 means that there is none. An error may stem from
    /// any earlier call, including Skia's on the same context.
    /// </summary>
    public static delegate* unmanaged<uint> GetError;
    /// <summary>
    /// The Unpack settings apply to texture uploads and the Pack ones to ReadPixels. They stay set
    /// on the context that Skia shares. A row length of 0 means rows as wide as the image;
    /// otherwise it counts pixels, not bytes.
    /// </summary>
    public static delegate* unmanaged<uint, int, void> PixelStorei;
    public static delegate* unmanaged<int, int, int, int, uint, uint, void*, void> ReadPixels;
    /// <summary>
    /// The first argument is the number of names and the pointer must lead to at least that many.
    /// Gen writes new names there, and Delete reads them and ignores zeros.
    /// </summary>
    public static delegate* unmanaged<int, uint*, void> GenTextures,
        DeleteTextures,
        GenFramebuffers,
        DeleteFramebuffers,
        GenRenderbuffers,
        DeleteRenderbuffers,
        GenBuffers,
        DeleteBuffers,
        GenVertexArrays,
        DeleteVertexArrays;
    /// <summary>
    /// The integers are level, internal format, width, height and border. Null pixels reserve the
    /// storage without filling it.
    /// </summary>
    public static delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void> TexImage2D;
    /// <summary>
    /// The type equals that of TexImage2D, but the integers mean level, x, y, width and height, so
    /// mixing up the two compiles. The storage must exist already, and the area must lie within it.
    /// </summary>
    public static delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void> TexSubImage2D;
    /// <summary>
    /// The value is an int while the constants are uint, so one such as Linear needs a cast.
    /// </summary>
    public static delegate* unmanaged<uint, uint, int, void> TexParameteri;
    public static delegate* unmanaged<uint, uint, uint, uint, int, void> FramebufferTexture2D;
    public static delegate* unmanaged<uint, uint, uint, uint, void> FramebufferRenderbuffer;
    public static delegate* unmanaged<uint, int, uint, int, int, void> RenderbufferStorageMultisample;
    /// <summary>
    /// The status is to be compared with FramebufferComplete; the other function returns the new
    /// shader's name, or 0 on failure.
    /// </summary>
    public static delegate* unmanaged<uint, uint> CheckFramebufferStatus,
        CreateShader;
    /// <summary>
    /// Takes two opposite corners of the source and then two of the target, not widths and heights.
    /// Swapping the target's y values flips the picture. When DepthBit is copied, the filter must
    /// be Nearest.
    /// </summary>
    public static delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void> BlitFramebuffer;
    /// <summary>
    /// The size is in bytes. Each call replaces the buffer's whole storage, and null data leaves
    /// the new content undefined.
    /// </summary>
    public static delegate* unmanaged<uint, nint, void*, uint, void> BufferData;
    /// <summary>
    /// After the attribute's index come the number of components, their type, the normalize flag,
    /// the stride in bytes and the byte offset into the bound ArrayBuffer. That buffer is recorded
    /// at this call, so it must be bound before.
    /// </summary>
    public static delegate* unmanaged<uint, int, uint, byte, int, nint, void> VertexAttribPointer;
    /// <summary>
    /// The count is of indices, not triangles: two triangles need 6. The last argument is a byte
    /// offset into the bound ElementArrayBuffer, so with UnsignedShort indices the seventh one
    /// starts at 12.
    /// </summary>
    public static delegate* unmanaged<uint, int, uint, nint, void> DrawElements;
    public static delegate* unmanaged<uint, int, uint, nint, int, void> DrawElementsInstanced;
    public static delegate* unmanaged<uint, int, int, void> DrawArrays;
    public static delegate* unmanaged<uint> CreateProgram;
    /// <summary>
    /// Takes the number of strings, their addresses and their lengths in bytes; null lengths mean
    /// that each string ends with a zero byte.
    /// </summary>
    public static delegate* unmanaged<uint, int, byte**, int*, void> ShaderSource;
    public static delegate* unmanaged<uint, uint, int*, void> GetShaderiv,
        GetProgramiv;
    /// <summary>
    /// The first integer is the buffer's size in bytes including the closing zero; the pointer
    /// after it receives the length written without that zero.
    /// </summary>
    public static delegate* unmanaged<uint, int, int*, byte*, void> GetShaderInfoLog,
        GetProgramInfoLog;
    /// <summary>
    /// Expects a name ending with a zero byte. It gives -1 for a uniform that the linked program
    /// does not use, and the Uniform functions silently ignore that location.
    /// </summary>
    public static delegate* unmanaged<uint, byte*, int> GetUniformLocation;
    public static delegate* unmanaged<int, int, void> Uniform1i;
    public static delegate* unmanaged<int, float, void> Uniform1f;
    /// <summary>
    /// The count is of vectors, not floats: 24 vectors passed to Uniform4fv are read as 96 floats.
    /// The values go to the program in use.
    /// </summary>
    public static delegate* unmanaged<int, int, float*, void> Uniform2fv,
        Uniform3fv,
        Uniform4fv;
    public static delegate* unmanaged<int, int, byte, float*, void> UniformMatrix4fv;

    /// <summary>Finds the functions. Call it once, after the window was opened.</summary>
    public static void Load()
    {
        // Enable is the first field to be filled and so serves as the mark that loading has begun;
        // later calls return here.
        if (Enable != null)
            return;
        var driver = new Driver();

        // An address carries no type, so the cast alone decides how arguments are passed. It must
        // match the C signature, since a wrong one compiles and fails only when called. Find
        // throws for a missing function, which ends the loading at that name.
        Enable = (delegate* unmanaged<uint, void>)driver.Find("glEnable");
        Disable = (delegate* unmanaged<uint, void>)driver.Find("glDisable");
        CullFace = (delegate* unmanaged<uint, void>)driver.Find("glCullFace");
        FrontFace = (delegate* unmanaged<uint, void>)driver.Find("glFrontFace");
        DepthFunc = (delegate* unmanaged<uint, void>)driver.Find("glDepthFunc");
        Clear = (delegate* unmanaged<uint, void>)driver.Find("glClear");
        ActiveTexture = (delegate* unmanaged<uint, void>)driver.Find("glActiveTexture");
        BlendEquation = (delegate* unmanaged<uint, void>)driver.Find("glBlendEquation");
        UseProgram = (delegate* unmanaged<uint, void>)driver.Find("glUseProgram");
        BindVertexArray = (delegate* unmanaged<uint, void>)driver.Find("glBindVertexArray");
        CompileShader = (delegate* unmanaged<uint, void>)driver.Find("glCompileShader");
        LinkProgram = (delegate* unmanaged<uint, void>)driver.Find("glLinkProgram");
        DeleteShader = (delegate* unmanaged<uint, void>)driver.Find("glDeleteShader");
        DeleteProgram = (delegate* unmanaged<uint, void>)driver.Find("glDeleteProgram");
        EnableVertexAttribArray = (delegate* unmanaged<uint, void>)driver.Find("glEnableVertexAttribArray");
        DepthMask = (delegate* unmanaged<byte, void>)driver.Find("glDepthMask");
        ColorMask = (delegate* unmanaged<byte, byte, byte, byte, void>)driver.Find("glColorMask");
        BlendFunc = (delegate* unmanaged<uint, uint, void>)driver.Find("glBlendFunc");
        BindTexture = (delegate* unmanaged<uint, uint, void>)driver.Find("glBindTexture");
        BindFramebuffer = (delegate* unmanaged<uint, uint, void>)driver.Find("glBindFramebuffer");
        BindRenderbuffer = (delegate* unmanaged<uint, uint, void>)driver.Find("glBindRenderbuffer");
        BindBuffer = (delegate* unmanaged<uint, uint, void>)driver.Find("glBindBuffer");
        BindSampler = (delegate* unmanaged<uint, uint, void>)driver.Find("glBindSampler");
        AttachShader = (delegate* unmanaged<uint, uint, void>)driver.Find("glAttachShader");
        DetachShader = (delegate* unmanaged<uint, uint, void>)driver.Find("glDetachShader");
        VertexAttribDivisor = (delegate* unmanaged<uint, uint, void>)driver.Find("glVertexAttribDivisor");
        Scissor = (delegate* unmanaged<int, int, int, int, void>)driver.Find("glScissor");
        Viewport = (delegate* unmanaged<int, int, int, int, void>)driver.Find("glViewport");
        ClearColor = (delegate* unmanaged<float, float, float, float, void>)driver.Find("glClearColor");
        Finish = (delegate* unmanaged<void>)driver.Find("glFinish");
        GetString = (delegate* unmanaged<uint, byte*>)driver.Find("glGetString");
        GetIntegerv = (delegate* unmanaged<uint, int*, void>)driver.Find("glGetIntegerv");
        GetError = (delegate* unmanaged<uint>)driver.Find("glGetError");
        PixelStorei = (delegate* unmanaged<uint, int, void>)driver.Find("glPixelStorei");
        ReadPixels = (delegate* unmanaged<int, int, int, int, uint, uint, void*, void>)driver.Find("glReadPixels");
        GenTextures = (delegate* unmanaged<int, uint*, void>)driver.Find("glGenTextures");
        DeleteTextures = (delegate* unmanaged<int, uint*, void>)driver.Find("glDeleteTextures");
        GenFramebuffers = (delegate* unmanaged<int, uint*, void>)driver.Find("glGenFramebuffers");
        DeleteFramebuffers = (delegate* unmanaged<int, uint*, void>)driver.Find("glDeleteFramebuffers");
        GenRenderbuffers = (delegate* unmanaged<int, uint*, void>)driver.Find("glGenRenderbuffers");
        DeleteRenderbuffers = (delegate* unmanaged<int, uint*, void>)driver.Find("glDeleteRenderbuffers");
        GenBuffers = (delegate* unmanaged<int, uint*, void>)driver.Find("glGenBuffers");
        DeleteBuffers = (delegate* unmanaged<int, uint*, void>)driver.Find("glDeleteBuffers");
        GenVertexArrays = (delegate* unmanaged<int, uint*, void>)driver.Find("glGenVertexArrays");
        DeleteVertexArrays = (delegate* unmanaged<int, uint*, void>)driver.Find("glDeleteVertexArrays");
        TexImage2D = (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>)driver.Find("glTexImage2D");
        TexSubImage2D = (delegate* unmanaged<uint, int, int, int, int, int, uint, uint, void*, void>)driver.Find("glTexSubImage2D");
        TexParameteri = (delegate* unmanaged<uint, uint, int, void>)driver.Find("glTexParameteri");
        FramebufferTexture2D = (delegate* unmanaged<uint, uint, uint, uint, int, void>)driver.Find("glFramebufferTexture2D");
        FramebufferRenderbuffer = (delegate* unmanaged<uint, uint, uint, uint, void>)driver.Find("glFramebufferRenderbuffer");
        RenderbufferStorageMultisample = (delegate* unmanaged<uint, int, uint, int, int, void>)
            driver.Find("glRenderbufferStorageMultisample");
        CheckFramebufferStatus = (delegate* unmanaged<uint, uint>)driver.Find("glCheckFramebufferStatus");
        CreateShader = (delegate* unmanaged<uint, uint>)driver.Find("glCreateShader");
        BlitFramebuffer = (delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)driver.Find("glBlitFramebuffer");
        BufferData = (delegate* unmanaged<uint, nint, void*, uint, void>)driver.Find("glBufferData");
        VertexAttribPointer = (delegate* unmanaged<uint, int, uint, byte, int, nint, void>)driver.Find("glVertexAttribPointer");
        DrawElements = (delegate* unmanaged<uint, int, uint, nint, void>)driver.Find("glDrawElements");
        DrawElementsInstanced = (delegate* unmanaged<uint, int, uint, nint, int, void>)driver.Find("glDrawElementsInstanced");
        DrawArrays = (delegate* unmanaged<uint, int, int, void>)driver.Find("glDrawArrays");
        CreateProgram = (delegate* unmanaged<uint>)driver.Find("glCreateProgram");
        ShaderSource = (delegate* unmanaged<uint, int, byte**, int*, void>)driver.Find("glShaderSource");
        GetShaderiv = (delegate* unmanaged<uint, uint, int*, void>)driver.Find("glGetShaderiv");
        GetProgramiv = (delegate* unmanaged<uint, uint, int*, void>)driver.Find("glGetProgramiv");
        GetShaderInfoLog = (delegate* unmanaged<uint, int, int*, byte*, void>)driver.Find("glGetShaderInfoLog");
        GetProgramInfoLog = (delegate* unmanaged<uint, int, int*, byte*, void>)driver.Find("glGetProgramInfoLog");
        GetUniformLocation = (delegate* unmanaged<uint, byte*, int>)driver.Find("glGetUniformLocation");
        Uniform1i = (delegate* unmanaged<int, int, void>)driver.Find("glUniform1i");
        Uniform1f = (delegate* unmanaged<int, float, void>)driver.Find("glUniform1f");
        Uniform2fv = (delegate* unmanaged<int, int, float*, void>)driver.Find("glUniform2fv");
        Uniform3fv = (delegate* unmanaged<int, int, float*, void>)driver.Find("glUniform3fv");
        Uniform4fv = (delegate* unmanaged<int, int, float*, void>)driver.Find("glUniform4fv");
        UniformMatrix4fv = (delegate* unmanaged<int, int, byte, float*, void>)driver.Find("glUniformMatrix4fv");
        // Needs GetString from above and a current context, so it cannot move to the start of the
        // method.
        string renderer = Renderer();
        IsSoftware = SoftwareNames.Any(name => renderer.Contains(name, StringComparison.OrdinalIgnoreCase));
        // Narrower than the test before: another software renderer, such as softpipe, sets
        // IsSoftware but leaves this pointer null, so callers must check the pointer itself.
        if (renderer.Contains("llvmpipe", StringComparison.Ordinal))
            ReleaseShaderCompiler = (delegate* unmanaged<void>)driver.Find("glReleaseShaderCompiler");
    }

    /// <summary>True when OpenGL is rendered in software.</summary>
    public static bool IsSoftware { get; private set; }

    /// <summary>
    /// Matched as parts of the renderer's name in any case, so further text such as a version
    /// around "llvmpipe" does no harm.
    /// </summary>
    static readonly string[] SoftwareNames = ["llvmpipe", "softpipe", "swrast", "SwiftShader", "Software", "GDI Generic", "Basic Render"];

    /// <summary>
    /// Asks the driver anew each time. Without an answer it gives "unknown", which matches none of
    /// the software names and therefore counts as hardware.
    /// </summary>
    public static string Renderer() => Marshal.PtrToStringUTF8((nint)GetString(RendererName)) ?? "unknown";

    /// <summary>
    /// The system's OpenGL library and its loader for newer functions. It is never freed: closing the window would otherwise unload
    /// it and crash the next window.
    /// </summary>
    sealed class Driver
    {
        readonly nint library;
        /// <summary>
        /// Stays null when the library does not export the loader's function, as on macOS; Find
        /// then relies on the library's exports alone.
        /// </summary>
        readonly delegate* unmanaged<byte*, nint> lookUp;

        public Driver()
        {
            string name =
                OperatingSystem.IsWindows() ? "opengl32.dll"
                : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL"
                : "libGL.so.1";
            // Throws when the library cannot be found, before Load has filled any field.
            library = NativeLibrary.Load(name);
            // This local hides the field of the same name, hence the "this." in the assignment
            // below.
            string lookUp = OperatingSystem.IsWindows() ? "wglGetProcAddress" : "glXGetProcAddressARB";
            if (NativeLibrary.TryGetExport(library, lookUp, out nint address))
                this.lookUp = (delegate* unmanaged<byte*, nint>)address;
        }

        public nint Find(string name)
        {
            // Zero lies within the range tested below, so without a loader function each name goes
            // on to the library's exports.
            nint found = 0;
            if (lookUp != null)
            {
                // The loader expects a C string, so the name is copied to unmanaged memory with a
                // closing zero byte. The garbage collector does not know of the copy, which is why
                // it is freed by hand.
                nint text = Marshal.StringToCoTaskMemUTF8(name);
                found = lookUp((byte*)text);
                Marshal.FreeCoTaskMem(text);
            }
            // Windows answers small numbers instead of null for the functions of OpenGL 1.1, which only the library exports.
            if (found is >= -1 and <= 3 && !NativeLibrary.TryGetExport(library, name, out found))
                throw new PlatformNotSupportedException(
                    $"The graphics driver lacks {name}. The game needs OpenGL 3.3: please update the graphics driver."
                );
            // Either the loader's address or, if that was one of -1 to 3, the one exported by the
            // library.
            return found;
        }
    }
}
