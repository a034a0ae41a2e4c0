/*
 * Calls OpenGL functions through pointers that the native raylib library holds, and through
 * raylib's own calls where those suffice. LoadFramebuffer makes a target with several samples a
 * pixel, CopyArea carries its colours into another target, and UnloadFramebuffer frees it. The
 * calls need a window whose OpenGL functions have been loaded.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Quorvex;

/// <summary>What the binding lacks: targets with several samples a pixel, and copying between targets.</summary>
internal static unsafe partial class Gl
{
    private const uint Renderbuffer = 0x8D41, Colour = 0x8058, DepthStencil = 0x81A6, ReadTarget = 0x8CA8, DrawTarget = 0x8CA9;
    private const uint RendererName = 0x1F01;
    private const int ColourOnly = 0x4000;

    // The native library exports the functions that it has loaded from the driver as variables. Each window loads them anew.
    private static readonly nint Library = NativeLibrary.Load("raylib", typeof(Raylib).Assembly, null);
    /// <summary>
    /// These hold the address of the library's variable, not of the function. Each call reads the
    /// variable with *, so it finds the function of the current window; a stored function pointer
    /// could be out of date.
    /// </summary>
    private static readonly nint* BindRenderbuffer = Variable("glBindRenderbuffer");
    private static readonly nint* StoreSamples = Variable("glRenderbufferStorageMultisample");
    private static readonly nint* DeleteRenderbuffers = Variable("glDeleteRenderbuffers");
    private static readonly nint* FinishAll = Variable("glFinish");
    private static readonly nint* GetString = Variable("glGetString");

    /// <summary>The driver's name for what draws.</summary>
    public static string Renderer => Marshal.PtrToStringUTF8((nint)((delegate* unmanaged<uint, byte*>)*GetString)(RendererName)) ?? "";

    /// <summary>
    /// The caller owns both results and must give both back to UnloadFramebuffer.
    /// </summary>
    public static (uint Framebuffer, uint ColourBuffer) LoadFramebuffer(int width, int height, int samples)
    {
        var framebuffer = Rlgl.LoadFramebuffer();
        var colour = Attach(framebuffer, FramebufferAttachType.ColorChannel0, Colour, width, height, samples);
        // Colour and depth get the same number of samples, without which the framebuffer would be
        // incomplete.
        Attach(framebuffer, FramebufferAttachType.Depth, DepthStencil, width, height, samples);
        return (framebuffer, colour);
    }

    /// <summary>raylib frees the depth buffer, but not this one.</summary>
    public static void UnloadFramebuffer(uint framebuffer, uint colourBuffer)
    {
        Rlgl.UnloadFramebuffer(framebuffer);
        ((delegate* unmanaged<int, uint*, void>)*DeleteRenderbuffers)(1, &colourBuffer);
    }

    /// <summary>Counts from the lower left corner.</summary>
    public static void CopyArea(uint from, uint to, int x, int y, int width, int height, int toX, int toY)
    {
        Rlgl.BindFramebuffer(ReadTarget, from);
        Rlgl.BindFramebuffer(DrawTarget, to);
        // Both areas have the same size, as OpenGL demands when several samples are merged into
        // one. The two bindings stay changed afterwards.
        Blit(x, y, x + width, y + height, toX, toY, toX + width, toY + height, ColourOnly);
    }

    /// <summary>Returns when everything has been drawn.</summary>
    public static void Finish() => ((delegate* unmanaged<void>)*FinishAll)();

    private static uint Attach(uint framebuffer, FramebufferAttachType place, uint format, int width, int height, int samples)
    {
        // With true this makes a renderbuffer, not a texture. Only its id matters: the storage is
        // replaced below by one with samples and the wanted format, which is why it serves for
        // colour too.
        var buffer = Rlgl.LoadTextureDepth(width, height, true);
        var bind = (delegate* unmanaged<uint, uint, void>)*BindRenderbuffer;
        bind(Renderbuffer, buffer);
        ((delegate* unmanaged<uint, int, uint, int, int, void>)*StoreSamples)(Renderbuffer, samples, format, width, height);
        bind(Renderbuffer, 0);
        Rlgl.FramebufferAttach(framebuffer, buffer, place, FramebufferAttachTextureType.Renderbuffer, 0);
        return buffer;
    }

    /// <summary>
    /// GetExport throws if the name is missing, so a library without one of these variables fails
    /// when the class is initialised, not at the call.
    /// </summary>
    private static nint* Variable(string name) => (nint*)NativeLibrary.GetExport(Library, "glad_" + name);

    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void Blit(
        int left, int bottom, int right, int top, int toLeft, int toBottom, int toRight, int toTop, int mask);
}
