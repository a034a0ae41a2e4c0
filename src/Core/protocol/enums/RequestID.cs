namespace Quorvex;

/// <summary>Which request an answer belongs to that several kinds of requests share.</summary>
public enum RequestID { GetGameRecord, MatchRequest, Login, MatchRequestAI, LoginAI }
