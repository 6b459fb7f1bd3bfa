namespace Engine.Tests.Drawing;

public class PictureFileTests
{
    [Fact]
    public void Pictures_come_back_whole_and_rubbish_or_endless_ones_not_at_all()
    {
        byte[] pixels = [1, 2, 3, 255, 5, 6, 7, 128];
        Assert.Equal(pixels, PictureFile.Read(PictureFile.WritePng(2, 1, pixels))!.Pixels);
        Assert.Null(PictureFile.Read("no picture"u8));
        Assert.Null(PictureFile.Read(PictureFile.WritePng(20_000, 1, new byte[80_000])));
    }
}
