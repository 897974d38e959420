namespace Lumbervane.EngineServices;

// An online service would bring these types. Without one they are empty.
public sealed record QosResult;
public sealed record MatchmakingResults;
public sealed record CreateTicketOptions;
public sealed record FleetAssignment;
