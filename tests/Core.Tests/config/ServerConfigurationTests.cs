/*
 * Checks how a downloaded JSON document changes the server addresses. Parse turns the text into a
 * configuration or null, and Apply then moves the login and lobby hosts according to the client's
 * version.
 */
namespace Core.Tests;

public class ServerConfigurationTests
{
    /// <summary>
    /// Property names are case-sensitive and unknown ones are ignored. The review host wins only if
    /// its version equals "1.2" exactly, so "1.2 " fails, and only with the redirect switched on.
    /// </summary>
    [Theory]
    [InlineData("{}", "built-in")]
    [InlineData("""{ "DeliveredIP": "new", "Unknown": 1 }""", "new")]
    [InlineData("""{ "deliveredip": "new" }""", "built-in")]
    [InlineData("""{ "DeliveredIP": "new", "InReviewVersion": "1.2", "InReviewServerIP": "review" }""", "new")]
    [InlineData("""{ "DeliveredIP": "new", "InReviewVersion": "1.2", "InReviewServerIP": "review", "InReviewRedirectAndroid": true }""", "review")]
    [InlineData("""{ "InReviewVersion": "1.2 ", "InReviewServerIP": "review", "InReviewRedirectAndroid": true }""", "built-in")]
    public void Both_servers_move_to_the_host_for_this_version(string document, string expected)
    {
        // Different ports show that only the host is replaced and that the two addresses are not
        // mixed up.
        var settings = new QXSettings { LoginAddress = new("built-in", 1), LobbyAddress = new("built-in", 2) };
        settings.Apply(ServerConfiguration.Parse(document)!, "1.2");
        Assert.Equal((expected, 1), (settings.LoginAddress.Host, settings.LoginAddress.Port));
        Assert.Equal((expected, 2), (settings.LobbyAddress.Host, settings.LobbyAddress.Port));
    }

    /// <summary>
    /// A wrong value type counts as unreadable, and the valid JSON text null also gives no
    /// configuration.
    /// </summary>
    [Theory]
    [InlineData("<html>")]
    [InlineData("""{ "DeliveredIP": 5 }""")]
    [InlineData("null")]
    public void Other_texts_are_no_configuration(string text) => Assert.Null(ServerConfiguration.Parse(text));
}
