using System.Text.Json;

namespace Quorvex.Game;

/// <summary>Learns the device's public address and country, one service at a time. Each is asked once in the life of the program.</summary>
public static partial class QXClient
{
    private static readonly TimeSpan LookupLimit = TimeSpan.FromSeconds(10);

    private static AsyncEventSimple? aLookupIP = new(AsyncEventSimple.Attribute.NO_ERROR);
    private static AsyncEventSimple? aBlockLookupIP = new(AsyncEventSimple.Attribute.NO_ERROR);
    private static TaskHandle? cLookupIP, cBlockLookupIP;
    private static int LookupTimes, BlockLookupTimes;

    /// <summary>Asks the next service. When all have failed, the defaults hold.</summary>
    public static NetAsyncOperation LookupIP(QXModule initial)
    {
        var waiting = Ask(ref aLookupIP, true);
        cLookupIP?.Stop();
        cLookupIP = initial.StartTask(CoLookupIP());
        return waiting;
    }

    /// <summary>Tries whether the next well-known site can be reached.</summary>
    public static NetAsyncOperation BlockLookupIP(QXModule initial)
    {
        var waiting = Ask(ref aBlockLookupIP, true);
        cBlockLookupIP?.Stop();
        cBlockLookupIP = initial.StartTask(CoBlockLookupIP());
        return waiting;
    }

    private static void ForgetLookups() => (cLookupIP, cBlockLookupIP) = (null, null);

    private static IEnumerator CoLookupIP()
    {
        (string Country, string Address)? found = null;
        var services = QXModuleManager.Settings.IPList;
        if (LookupTimes < services.Count)
        {
            using var request = new HttpRequest("GET", services[LookupTimes]) { TimeLimit = LookupLimit }.Send();
            yield return request;
            var site = WithoutQuery(request.Address);
            if (Failure(request) is { } error) Log.Error($"[QXClient::LookupIP] site:{site}, error:{error}");
            else
            {
                Log.Write($"[QXClient::LookupIP] site:{site}, result:{request.Text}");
                found = ReadPlace(request.Text);
            }
        }
        LookupTimes++;
        if (found is null && LookupTimes >= services.Count)
        {
            found = (Rules.DefaultCountryCode, Rules.DefaultIPAddress);
            Log.Warning($"[QXClient::LookupIP] use default country code {found.Value.Country} and ip {found.Value.Address}");
        }
        if (found is { } place) StorePlace(place.Country, place.Address);
        Settle(aLookupIP, found is null ? ErrorCode.FAILED : ErrorCode.SUCCEED);
    }

    private static IEnumerator CoBlockLookupIP()
    {
        var result = ErrorCode.FAILED;
        var sites = QXModuleManager.Settings.BlockIPList;
        if (BlockLookupTimes < sites.Count)
        {
            using var request = new HttpRequest("HEAD", sites[BlockLookupTimes]) { TimeLimit = LookupLimit }.Send();
            yield return request;
            if (Failure(request) is { } error) Log.Error($"[QXClient::BlockLookupIP] site:{request.Address}, error:{error}");
            else
            {
                Log.Write($"[QXClient::BlockLookupIP] site:{request.Address}");
                result = ErrorCode.SUCCEED;
            }
        }
        BlockLookupTimes++;
        if (result == ErrorCode.FAILED && BlockLookupTimes >= sites.Count)
        {
            result = ErrorCode.ERROR_NETWORK_ERROR;
            StorePlace(Rules.DefaultCountryCodeBlock, Rules.DefaultIPAddressBlock);
            Log.Warning($"[QXClient::BlockLookupIP] use default country code {Rules.DefaultCountryCodeBlock} and ip {Rules.DefaultIPAddressBlock}");
        }
        Settle(aBlockLookupIP, result);
    }

    /// <summary>The query can hold the key of the service.</summary>
    private static string WithoutQuery(string address) => address.Split('?')[0];

    private static string? Failure(HttpRequest request) => request.Error ?? (request.Status is >= 200 and < 300 ? null : $"status {request.Status}");

    private static void StorePlace(string country, string address)
    {
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_COUNTRY_CODE, country);
        Prefs.Set(KSGlobalDefine.PLAYERPREFS_PUBLIC_IP, address);
    }

    /// <summary>None for a text that is no JSON object. The services name things differently.</summary>
    private static (string Country, string Address)? ReadPlace(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            var facts = document.RootElement;
            if (facts.ValueKind != JsonValueKind.Object) return null;
            var country = facts.TryGetProperty("country", out var known) || facts.TryGetProperty("country_code", out known) ||
                facts.TryGetProperty("country_code2", out known) ? known : default;
            if (country.ValueKind == JsonValueKind.Object) country = country.GetProperty("code");
            return (TextOf(country), facts.TryGetProperty("ip", out var address) ? TextOf(address) : "");
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException)
        {
            Log.Error($"[QXClient::LookupIP] exception:{error.Message}");
            return null;
        }
    }

    private static string TextOf(JsonElement value) => value.ValueKind == JsonValueKind.Undefined ? "" : value.ToString();
}
