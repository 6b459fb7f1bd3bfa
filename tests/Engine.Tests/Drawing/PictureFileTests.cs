/*
 * Checks that PNG pixels survive writing and reading, alpha included, and that unusable pictures
 * give null.
 */
namespace Engine.Tests.Drawing;

public class PictureFileTests
{
    [Fact]
    public void A_written_picture_can_be_read_but_invalid_and_too_large_ones_cannot()
    {
        byte[] pixels = [1, 2, 3, 255, 5, 6, 7, 128];
        Assert.Equal(pixels, PictureFile.Read(PictureFile.WritePng(2, 1, pixels))!.Pixels);
        Assert.Null(PictureFile.Read("no picture"u8));
        Assert.Null(PictureFile.Read(PictureFile.WritePng(20_000, 1, new byte[80_000])));
    }
}
