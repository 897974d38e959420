using KZ.Content.Interface;
using KZ.Input;
using KZ.UI;
using KZ.VRGUI;
using static KZ.VRGUI.SplashscreenIntro;

namespace KZ.Content;

/// <summary>
/// The intro that a player with a headset sees before the title. The game's logo swings in; then a line asks for a button, and with a
/// headset alone another one asks to look ahead.
/// </summary>
public static class HeadsetSplash
{
    const string IntroClip = "Intro", StartClip = "Start", CentreClip = "Centre";

    /// <summary>The seconds after which the intro ends by itself.</summary>
    const float Patience = 15;

    const float FadeTime = 0.4f;

    public static SplashscreenIntro Build(Transform sheet)
    {
        var splash = MenuKit.Area("Splash", sheet);
        MenuKit.Area("Shade", splash).Stretch(-400, -400, -400, -400).GameObject.Add<Image>().Colour = HouseStyle.Well;
        var logo = MenuKit.Area("Logo", splash).Stretch(300, 330, 300, 90).GameObject.Add<Image>(static image => image.KeepAspect = true);
        logo.Texture = Artwork.Read(Artwork.Logos[^1]);
        var (start, centre) = (Line("MODAL_PRESS_ANY_KEY"), Line("MODAL_HEADSET_FACE_FORWARD"));
        splash.GameObject.Add<ClipPlayer>()
            .Add(new AnimationClip(IntroClip, 1.6f, time =>
            {
                logo.Transform.LocalScale = new Vector3(1 - MathF.Exp(-3 * time) * MathF.Cos(6 * time));
                logo.Transform.LocalRotation = Maths.FromEuler(0, 0, 20 * MathF.Exp(-3 * time) * MathF.Sin(9 * time));
            }))
            .Add(new AnimationClip(StartClip, 1.4f, time => start.Alpha = Pulse(time / 1.4f)))
            .Add(new AnimationClip(CentreClip, 1.4f, time => centre.Alpha = Pulse(time / 1.4f)));
        return splash.GameObject.Add<SplashscreenIntro>(static splash =>
        {
            splash.introAnimation = IntroClip;
            splash.startTextAnimation = StartClip;
            splash.cameraResetTextAnimation = CentreClip;
        });

        Label Line(string key)
        {
            var line = MatchCanvas.Outlined(splash, 70).Bind(key).Fitted();
            line.Area!.Pin(new Vector2(0.5f), new Vector2(0.5f), new Vector2(0, -330), new Vector2(1500, 160));
            line.Alpha = 0;
            return line;
        }

        static float Pulse(float share) => MathF.Sin(share * MathF.PI);
    }

    /// <summary>
    /// Waits until the intro is over. Without a headset any press ends it, and without a press it ends after some seconds.
    /// </summary>
    public static IEnumerator<Wait> Watch(SplashscreenIntro splash)
    {
        for (var left = Patience; left > 0 && !IsOver(); left -= Clock.RealDelta) yield return Wait.NextFrame;
        var whole = splash.GameObject.Add<ControlGroup>();
        for (; whole.Opacity > 0; whole.Opacity -= Clock.RealDelta / FadeTime) yield return Wait.NextFrame;
        splash.GameObject.Destroy();

        bool IsOver() => splash.State == SplashscreenStates.Finished
            || splash.State == SplashscreenStates.WaitToStart && Headsets.Devices.Count == 0 && EngineInputSystemManager.Instance.AnyInputDetected();
    }
}
