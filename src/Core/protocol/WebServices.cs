namespace Quorvex;

/// <summary>What clients and the web services of their server agree on.</summary>
public static class WebServices
{
    /// <summary>Tells the game from other programs that knock at the port. It is no secret.</summary>
    public const string Key = "4d1f7c3a-52be-4c0e-9a67-0b8e6f21d9c5";
}
