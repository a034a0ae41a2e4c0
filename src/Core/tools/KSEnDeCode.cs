using System.Security.Cryptography;
using System.Text;

namespace Quorvex;

/// <summary>Digests and Base64 of texts. MD5 tells texts apart here; it protects nothing.</summary>
public static class KSEnDeCode
{
    public static string GeneratorMD5(string text)
    {
        using var digest = MD5.Create();
        return GetMD5Hash(digest, text);
    }

    /// <summary>For many texts with one digest.</summary>
    public static string GetMD5Hash(MD5 digest, string text) => Convert.ToHexStringLower(digest.ComputeHash(Encoding.UTF8.GetBytes(text)));

    public static bool VerifyMD5Hash(string text, string hash) =>
        string.Equals(GeneratorMD5(text), hash, StringComparison.OrdinalIgnoreCase);

    public static string Base64Encode(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));
    public static string Base64Decode(string text) => Encoding.UTF8.GetString(Convert.FromBase64String(text));
}
