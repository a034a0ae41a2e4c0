namespace Quorvex.Server;

/// <summary>Leads from something outside to an account: a device, a social account, the hash of a code.</summary>
/// <param name="Until">Unix seconds; 0 lasts.</param>
public readonly record struct Name(string Kind, string Value, int Account, long Until = 0);
