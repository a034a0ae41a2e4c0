/*
 * Gathers the files that lie directly in the pages folder, in ordinal order of their paths, and
 * returns their bytes unchanged, even for a page whose XML was told as a mistake.
 */
using System.Xml;

namespace Quorvex.Content;

/// <summary>Pages that the server hands to games and browsers. They go out as they are, but must be well-formed.</summary>
internal static class PageFiles
{
    public static List<(string File, byte[] Bytes)> Read(string source, MistakeList mistakes)
    {
        var folder = Path.Combine(source, ContentFolder.Pages);
        if (!Directory.Exists(folder)) return [];
        var pages = new List<(string, byte[])>();
        foreach (var path in Directory.EnumerateFiles(folder).Order(StringComparer.Ordinal))
        {
            var file = $"{ContentFolder.Pages}/{Path.GetFileName(path)}";
            try
            {
                using var reader = XmlReader.Create(path, new() { DtdProcessing = DtdProcessing.Prohibit });
                // Reading to the end is the whole check: the reader throws at the first malformed
                // spot, so a page gets at most one mistake.
                while (reader.Read()) { }
            }
            catch (XmlException error)
            {
                mistakes.Add(new Place(file, error.LineNumber), error.Message);
            }
            pages.Add((file, File.ReadAllBytes(path)));
        }
        return pages;
    }
}
