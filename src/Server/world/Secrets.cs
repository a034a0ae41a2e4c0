using System.Security.Cryptography;
using System.Text;

namespace Quorvex.Server;

/// <summary>Words that nobody can guess. Of those that have to last only the hashes are kept.</summary>
internal static class Secrets
{
    public static string New(int bytes = 16) => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(bytes));
    public static string HashOf(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

    /// <summary>Takes as long for a wrong one, however much of it is right.</summary>
    public static bool AreEqual(string secret, string shown) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(secret), Encoding.UTF8.GetBytes(shown));
}
