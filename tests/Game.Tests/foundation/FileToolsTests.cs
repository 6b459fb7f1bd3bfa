/*
 * Runs the file helpers against real files in a temporary folder that each test gets for itself
 * and deletes at the end. The tests look at exact bytes on disk, at return values and at logged
 * errors, because the helpers differ in how they report failure: some throw, some return false,
 * some only log. Several tests protect existing data, such as unreadable text, files moved onto
 * themselves and targets of links. In builds the paths, and PieceStream imitates a slow source.
 */
using System.Text;

namespace Game.Tests.Foundation;

public sealed class FileToolsTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("files").FullName;

    /// <summary>
    /// The folder goes first, with whatever the test has left in it, and then the base class cleans
    /// up.
    /// </summary>
    public override void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Writing_leaves_exactly_the_new_content()
    {
        var file = In("a.txt");
        FileTools.WriteText(file, "a longer text", Encoding.UTF8);
        FileTools.WriteText(file, "中", Encoding.UTF8);
        // The shorter text must replace the longer one completely, and WriteText adds no byte
        // order mark even though Encoding.UTF8 has one.
        Assert.Equal([0xE4, 0xB8, 0xAD], File.ReadAllBytes(file));
        FileTools.WriteText2(file, "A", withBom: true);
        Assert.Equal([0xEF, 0xBB, 0xBF, 0x41], FileTools.FileToBytes(file));
        FileTools.WriteText2(file, "A", withBom: false);
        FileTools.AppendText(file, "B");
        // Given bytes, CreateFile leaves an existing file alone, so AB survives; given a text and
        // an encoding, it overwrites, as the next calls show.
        FileTools.CreateFile(file, "kept"u8.ToArray());
        Assert.Equal("AB", FileTools.ReadText(file));
        FileTools.CreateFile(file, "中", "gb2312");
        Assert.Equal([0xD6, 0xD0], File.ReadAllBytes(file));
        FileTools.CreateFile(file, "é", "utf-16");
        Assert.Equal([0xFF, 0xFE, 0xE9, 0], File.ReadAllBytes(file));
        FileTools.ToFormat(folder, "*.txt", Encoding.UTF8);
        // The UTF-16 mark FF FE tells how to read the file; the é is then written as C3 A9 behind
        // a UTF-8 mark.
        Assert.Equal([0xEF, 0xBB, 0xBF, 0xC3, 0xA9], File.ReadAllBytes(file));
        FileTools.ClearFile(file);
        Assert.Empty(File.ReadAllBytes(file));
        // No helper file may be left beside the target.
        Assert.Equal([file], Directory.GetFiles(folder));
    }

    [Fact]
    public void Unreadable_text_is_not_rewritten()
    {
        // These bytes are no valid UTF-8 and carry no mark. Replacing them with substitute
        // characters would destroy the text, so the conversion has to fail before it writes.
        FileTools.BytesToFile([0xD6, 0xD0], In("old.txt"));
        Assert.ThrowsAny<Exception>(() => FileTools.ToFormat(folder, "*.txt", Encoding.UTF8));
        Assert.Equal([0xD6, 0xD0], File.ReadAllBytes(In("old.txt")));
    }

    [Fact]
    public void Reads_a_stream_that_comes_in_pieces()
    {
        // Reading begins at the current position, so the 1 is left out, and the stream is closed
        // afterwards. A single read would return just the 2.
        var stream = new PieceStream([1, 2, 3, 4, 5]) { Position = 1 };
        Assert.Equal([2, 3, 4, 5], FileTools.StreamToBytes(stream));
        Assert.False(stream.CanRead);
    }

    [Fact]
    public void Save_tells_whether_the_file_could_be_created()
    {
        Assert.True(FileTools.Save(In("a"), [1]));
        Assert.False(FileTools.Save(In("missing/a"), [1]));
        Assert.False(FileTools.Save(folder, [1]));
        // Null as content deletes the file and counts as success.
        Assert.True(FileTools.Save(In("a"), null));
        Assert.False(File.Exists(In("a")));
        FileTools.WriteText(In("missing/a"), "unheard", Encoding.UTF8);
        // Depending on the system, writing onto a folder fails with an IOException or an
        // UnauthorizedAccessException; SystemException is the base of both.
        Assert.ThrowsAny<SystemException>(() => FileTools.BytesToFile([1], folder));
        Assert.False(File.Exists(folder + ".new"));
    }

    [Fact]
    public void Finds_files_and_names()
    {
        File.WriteAllText(In("a.txt"), "1\r\n2\r3\n");
        // The single file fits both patterns and is listed once for each.
        Assert.Equal(2, FileTools.GetFileNames(folder, "*.txt|*.t*", false).Length);
        // A pair \r\n, a lone \r and a lone \n each end one line, and the last one opens no
        // further line.
        Assert.Equal(3, FileTools.GetLineCount(In("a.txt")));
        Assert.True(FileTools.IsEmptyDirectory(In("missing")));
        Assert.False(FileTools.IsEmptyDirectory(folder));
        Assert.Throws<FileNotFoundException>(() => FileTools.GetFileNames(In("missing")));
        // Must stand before the call of Contains, which logs the missing folder as an error where
        // GetFileNames throws.
        Assert.Empty(LoggedErrors);
        Assert.False(FileTools.Contains(In("missing"), "*"));
        Assert.StartsWith("FileUtil:Contains();Common", Assert.Single(LoggedErrors));
        // For a.b.c the name ends at the first dot and GetFileExtension takes the part after it,
        // without a dot and in lower case, while GetExtension takes the last part with its dot.
        Assert.Equal(("a", "b", ".c", "png", ""),
            (FileTools.GetFileNameNoExtension("x/a.b.c"), FileTools.GetFileExtension("x/a.b.c"),
                FileTools.GetExtension("x/a.b.c"), FileTools.GetFileExtension("Icon.PNG"), FileTools.GetFileExtension("plain")));
        // An existing folder is returned as it is; otherwise the last part is cut off and
        // backslashes become slashes.
        Assert.Equal((folder, "a/b", ""),
            (FileTools.GetDiretoryPath(folder), FileTools.GetDiretoryPath(@"a\b\c.txt"), FileTools.GetDiretoryPath("c.txt")));
    }

    [Fact]
    public void Creating_a_folder_replaces_files_in_its_path()
    {
        File.WriteAllText(In("x"), "");
        // x is a file at first and has to give way to a folder of that name, or y and z could not
        // be created.
        Assert.True(FileTools.CreateDirectory(In("x/y/z/")));
        File.WriteAllText(In("x/y/z/file"), "");
        Assert.True(FileTools.CreateDirectory(In("x/y/z/file")));
        Assert.True(Directory.Exists(In("x/y/z/file")));
        Assert.False(FileTools.CreateDirectory("\0"));
        Assert.Equal(LogKind.Error, Assert.Single(Logged).Kind);
    }

    /// <summary>
    /// A move that first deletes its target would lose the file here, since source and target are
    /// the same.
    /// </summary>
    [Fact]
    public void Moving_a_file_onto_itself_keeps_it()
    {
        File.WriteAllText(In("a"), "1");
        FileTools.MoveToDir(In("a"), folder);
        FileTools.Move(In("a"), In("a"));
        Assert.Equal("1", File.ReadAllText(In("a")));
    }

    [Fact]
    public void Copies_and_moves_folders()
    {
        // Each file contains its own relative name, which later shows where a moved file came
        // from.
        foreach (var name in (string[])["from/a", "from/.meta", "from/sub/b", "to/a"])
        {
            FileTools.CreateDirectory(Path.GetDirectoryName(In(name))!);
            File.WriteAllText(In(name), name);
        }
        // The target lies inside the source, so the copy must not take in its own output: 3 files
        // and their 3 copies make 6.
        FileTools.CopyDirectory(In("from"), In("from/copy"));
        Assert.Equal(6, FileTools.GetFilesCount(new DirectoryInfo(In("from"))));

        FileTools.MoveDirectory(In("from"), In("to"));
        // The file from the source replaces the one already in the target, while .meta files stay
        // behind.
        Assert.Equal("from/a", File.ReadAllText(In("to/a")));
        Assert.True(File.Exists(In("to/copy/sub/b")));
        Assert.Equal([In("from/.meta"), In("from/copy/.meta")],
            Directory.GetFiles(In("from"), "*", SearchOption.AllDirectories).Order());
        Assert.Empty(LoggedErrors);

        FileTools.CopyDirectory(In("missing"), In("to"));
        Assert.StartsWith("拷贝文件夹出错", Assert.Single(LoggedErrors));
    }

    [Fact]
    public void Deleting_keeps_the_folders_of_version_control()
    {
        foreach (var name in (string[])["d/f1", "d/f2", "d/svn/kept", "d/s/f3"])
        {
            FileTools.CreateDirectory(Path.GetDirectoryName(In(name))!);
            File.WriteAllText(In(name), "");
        }
        var deleted = 0;
        FileTools.DeleteDirectory(In("d"), () => deleted++, false);
        // The callback counts the files f1, f2 and f3 but not the removed folder s; svn is the one
        // entry left.
        Assert.Equal((3, 1), (deleted, Directory.GetFileSystemEntries(In("d")).Length));
        Assert.True(File.Exists(In("d/svn/kept")));
    }

    /// <summary>
    /// There is a link directly in the cleared folder and one deeper down. Both have to vanish
    /// without the deletion entering the folder they point to.
    /// </summary>
    [Fact]
    public void Deleting_does_not_follow_links()
    {
        FileTools.CreateDirectory(In("elsewhere"));
        File.WriteAllText(In("elsewhere/kept"), "");
        FileTools.CreateDirectory(In("d/s"));
        Directory.CreateSymbolicLink(In("d/link"), In("elsewhere"));
        Directory.CreateSymbolicLink(In("d/s/link"), In("elsewhere"));
        FileTools.ClearDirectory(In("d"));
        Assert.True(FileTools.IsEmptyDirectory(In("d")));
        Assert.True(File.Exists(In("elsewhere/kept")));
    }

    private string In(string name) => Path.Combine(folder, name);

    /// <summary>Gives one byte at each read, as devices and pipes may.</summary>
    private sealed class PieceStream(byte[] content) : MemoryStream(content)
    {
        /// <summary>
        /// Both forms of Read and CopyTo are overridden, so a reader meets the small pieces
        /// whichever it uses. The buffer must have room for at least one byte.
        /// </summary>
        public override int Read(Span<byte> buffer) => base.Read(buffer[..1]);

        public override int Read(byte[] buffer, int offset, int count) => base.Read(buffer, offset, 1);

        public override void CopyTo(Stream destination, int bufferSize)
        {
            for (int next; (next = ReadByte()) >= 0;) destination.WriteByte((byte)next);
        }
    }
}
