using System.Globalization;

namespace Server.Tests;

/// <summary>Makes a run longer, or another one: the number of an environment variable.</summary>
internal static class Setting
{
    public static int Of(string name, int otherwise) =>
        int.TryParse(Environment.GetEnvironmentVariable(name), CultureInfo.InvariantCulture, out var value) ? value : otherwise;
}
