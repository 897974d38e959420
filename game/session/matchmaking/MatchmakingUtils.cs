namespace KZ.EngineServices.Matchmaking;

public static class MatchmakingUtils
{
    public enum MatchmakingPool { None, LocalisationB, ProductionA, ProductionB, DevelopmentA, DevelopmentB, ProductionC }
}
