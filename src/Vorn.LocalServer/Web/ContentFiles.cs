using System.Text;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.FileProviders;
using MorvelUtils.Framework;

namespace Vorn.LocalServer.Web;

/// <summary>What the client downloads: the list of image notices with its pictures, and the pages for the player's browser.</summary>
internal sealed class ContentFiles
{
    /// <summary>Begins the path of every content file.</summary>
    public const string Path = "content/";

    private const string Folder = "web";

    // Files that link to others name them with this in front, because tests take other ports.
    private const string AddressMark = "{content}";

    private static readonly Dictionary<string, string> TypesOfTexts = new() { [".json"] = "application/json", [".html"] = "text/html; charset=utf-8" };

    // Refuses paths that lead out of the folder.
    private readonly PhysicalFileProvider files = new(ContentFolder.PathOf(Folder));

    /// <summary>In milliseconds as <see cref="Environment.TickCount64"/>. 0 before the first one.</summary>
    public long LastPageSent { get; private set; }

    public async Task SendAsync(HttpResponse response, string path, string address)
    {
        var file = files.GetFileInfo(path);
        if (!file.Exists)
        {
            response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }

        if (TypesOfTexts.TryGetValue(System.IO.Path.GetExtension(path), out var type))
        {
            response.ContentType = type;
            var text = await File.ReadAllTextAsync(file.PhysicalPath!);
            await response.WriteAsync(text.Replace(AddressMark, address), Encoding.UTF8);
            await response.CompleteAsync();
            if (path.EndsWith(".html", StringComparison.Ordinal))
                LastPageSent = Environment.TickCount64;
        }
        else
        {
            response.ContentLength = file.Length;
            await response.SendFileAsync(file);
        }
    }
}
