/*
 * Checks how long a returned render texture stays available for borrowing again.
 */
namespace Engine.Tests.Drawing;

public class RenderTextureTests : WorldTest
{
    [Fact]
    public void A_returned_texture_is_reused_until_it_has_been_idle_too_long()
    {
        var picture = RenderTexture.Borrow(31, 17);
        picture.Return();
        StepFrames(100);
        RenderTexture.DropForgotten();
        Assert.Same(picture, RenderTexture.Borrow(31, 17));
        picture.Return();
        // The idle time counts anew from the second return: 100 frames were bearable, 200 are too
        // many.
        StepFrames(200);
        RenderTexture.DropForgotten();
        Assert.True(picture.IsDestroyed);
        Assert.NotSame(picture, RenderTexture.Borrow(31, 17));
    }

    [Fact]
    public void A_texture_as_large_as_the_window_is_kept_while_the_processor_draws()
    {
        // The same 200 idle frames must not cost a texture of the window's size its place.
        var picture = RenderTexture.Borrow(Screen.PixelWidth, Screen.PixelHeight);
        picture.Return();
        StepFrames(200);
        RenderTexture.DropForgotten();
        Assert.Same(picture, RenderTexture.Borrow(Screen.PixelWidth, Screen.PixelHeight));
    }
}
