using System.Security.Cryptography;
using System.Text;

namespace Quorvex;

/// <summary>Names a bundle by what is in it. However its archive was written, the same content has the same name.</summary>
public static class BundleHash
{
    /// <summary>32 hexadecimal digits.</summary>
    public static string Of(string manifest, IEnumerable<byte[]> files)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(manifest));
        foreach (var file in files)
        {
            hash.AppendData(BitConverter.GetBytes(file.Length));
            hash.AppendData(file);
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 16));
    }

    /// <summary>Null for a file that is no whole bundle.</summary>
    public static string? OfFile(string path)
    {
        try
        {
            using var archive = new BundleArchive(path);
            if (archive.Read(BundleManifest.Entry) is not { } entry)
                return null;
            var manifest = Encoding.UTF8.GetString(entry);
            return Of(manifest, BundleManifest.Read(manifest).Files.Select(name => archive.Read(name) ?? throw new InvalidDataException($"{name} is missing")));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            return null;
        }
    }
}
