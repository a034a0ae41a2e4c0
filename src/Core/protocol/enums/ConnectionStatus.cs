namespace Quorvex;

/// <summary>The kind of server that the client's connection leads to.</summary>
public enum ConnectionStatus { INITIAL, LOGIN, LOBBY, BATTLE, AIBOT, MATCHVALIDATOR, DISCONNECT }
