namespace KZ.Show;

/// <summary>A sheet with a tile for each post-processing effect.</summary>
public sealed class DioramaEffects : ShowScene
{
    public override string Name => "diorama-effects";
    public override string Shows => "plain, exposure, glow, vignette; colour fringe, grain, far blur, blur behind menus";

    public override void Build()
    {
        var camera = Diorama.Stage();
        Sun(new Colour(1, 0.92f, 0.78f), 1.15f);
        camera.Mask = 0;
        camera.Backdrop = Backdrop.Colour;

        var sheet = new QuadBatch { Visible = true };
        float width = Window.Width / 4f, height = Window.Height / 2f;
        Tile(0, static _ => { });
        Tile(1, static profile => profile.Add<Exposure>().Stops = 1);
        Tile(2, static profile =>
        {
            profile.Add<Bloom>().Intensity = 0.8f;
            profile.Add<Bloom>().Threshold = 0.6f;
        });
        Tile(3, static profile => profile.Add<Vignette>().Intensity = 0.6f);
        Tile(4, static profile => profile.Add<ColourFringe>().Intensity = 1);
        Tile(5, static profile => profile.Add<Grain>().Intensity = 1);
        Tile(6, static profile =>
        {
            profile.Add<DepthOfField>().Start = 5;
            profile.Add<DepthOfField>().End = 9;
        });
        BackgroundBlur.Camera = Tile(7, static _ => { });
        BackgroundBlur.Enabled = true;
        BackgroundBlur.Amount = 0.6f;

        Camera Tile(int index, Action<VolumeProfile> fill)
        {
            var own = new GameObject($"Tile {index}").Add<Camera>();
            own.Transform.SetPose(camera.Transform.Position, camera.Transform.Rotation);
            own.FieldOfView = camera.FieldOfView;
            own.Target = new CameraTexture((int)width, (int)height);
            own.Profile = new VolumeProfile();
            fill(own.Profile);
            var corner = new Vector2(index % 4 * width, (1 - index / 4) * height);
            sheet.Add(corner, corner + new Vector2(width, height), Colour.White, own.Target);
            return own;
        }
    }
}
