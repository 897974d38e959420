namespace KZ.Content;

/// <summary>The table of stages, in the order in which the menus offer them. A new stage is one line here.</summary>
public static class Stages
{
    public static StageRow[] All =>
    [
        Arena.Row,
        Ring.Row,
        Pitch.Row,
        Billboard.Row,
        Vents.Row,
        Chute.Row,
        Incinerator.Row,
        CircusTrain.Row,
        Elevators.Row,
        Gondola.Row,
        Towers.Row,
        Subway.Row,
        Trucks.Row,
        StreetsRemake.Row,
        Summit.Row,
        Dam.Row,
        BigWheel.Row,
        Trawler.Row,
        Aquarium.Row,
        Buoy.Row,
        Containers.Row,
    ];
}
