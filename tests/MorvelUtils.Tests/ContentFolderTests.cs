/*
 * Builds a small tree of temporary folders and checks that ContentFolder.FindFrom climbs from the
 * program's folder to a content folder that holds data, and throws if there is none.
 */
using MorvelUtils.Framework;

namespace MorvelUtils.Tests;

public class ContentFolderTests
{
    [Fact]
    public void The_content_is_found_above_the_program_and_not_mistaken()
    {
        var top = Directory.CreateTempSubdirectory("content-folder");
        try
        {
            // The search passes game/content first and must go on to the folder beside game.
            var program = top.CreateSubdirectory("game/bin");
            top.CreateSubdirectory("game/content"); // somebody else's: no data in it
            var content = top.CreateSubdirectory("content");
            content.CreateSubdirectory("data");

            Assert.Equal(content.FullName, ContentFolder.FindFrom(program.FullName));

            // Leaves just the content folder without data, which must not do as a substitute.
            content.Delete(recursive: true);
            Assert.Throws<DirectoryNotFoundException>(() => ContentFolder.FindFrom(program.FullName));
        }
        finally
        {
            top.Delete(recursive: true);
        }
    }
}
