namespace Quorvex;

/// <summary>How texts of an account's move cross the wire. Both ends share the table; it hides nothing from anybody who has it.</summary>
public static class Cipher
{
    private static ReadOnlySpan<byte> cipherBook => [0x5a, 0x31, 0x7e, 0x12];

    /// <summary>One byte a character: the texts hold only ASCII.</summary>
    public static List<byte> Scramble(string text) => [.. text.Select(static (letter, place) => (byte)(letter ^ cipherBook[place % 4]))];

    public static string Unscramble(List<byte> bytes) => string.Concat(bytes.Select(static (code, place) => (char)(code ^ cipherBook[place % 4])));
}
