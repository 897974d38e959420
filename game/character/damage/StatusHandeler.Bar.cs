using KZ.View.Controllers;

namespace Voriz;

// The developers' status bar over a bruiser's head: health, stamina and the rest of a knock-out.
partial class StatusHandeler
{
    /// <summary>The template of the bar. A bruiser without one shows none.</summary>
    public Template? statusBarPrefab;

    public bool showStatusBar;

    Image healthBarFill = null!, healthBarBack = null!, staminaBarFill = null!, staminaBarBack = null!;
    Image unconsciousBarFill = null!, unconsciousBarBack = null!;

    /// <summary>Seconds for which the bar stays after everything has recovered.</summary>
    float displayTimer;

    public Transform? statusBarTransform { get; private set; }

    /// <summary>The rotation of the camera, for things that face it.</summary>
    public Quaternion GetForwardRotation() => ViewController.PlayersCamera.Live()?.Transform.Rotation ?? Quaternion.Identity;

    protected override void OnStarted()
    {
        if (statusBarPrefab == null || statusBarPrefab.Instantiate(parent: Transform, local: true, active: false) is not { } bar) return;
        bar.Name = "StatusBar";
        statusBarTransform = bar.Transform;
        (healthBarBack, healthBarFill) = Images("healthBar");
        (staminaBarBack, staminaBarFill) = Images("staminaBar");
        (unconsciousBarBack, unconsciousBarFill) = Images("unconsciousBar");
        RefreshStatusBar(bar.Transform);

        (Image, Image) Images(string row) =>
            (bar.Transform.Find($"{row}Back")!.Get<Image>()!, bar.Transform.Find($"{row}Back/{row}Fill")!.Get<Image>()!);
    }

    void UpdateStatusBar()
    {
        if (statusBarTransform == null) return;
        if (Application.DevelopmentBuild && InputDevices.Keyboard is { } keys && keys[Key.LeftCtrl].Held && keys[Key.H].Pressed)
            showStatusBar = !showStatusBar;

        displayTimer = health < maxHealth || stamina < maxStamina || unconsciousTime > 0 ? 1 : Math.Max(displayTimer - Clock.Delta, 0);
        var shown = showStatusBar && displayTimer > 0;
        statusBarTransform.GameObject.SetActive(shown && Application.DevelopmentBuild);
        if (shown) RefreshStatusBar(statusBarTransform);
        if (showStatusBar) (lastHealth, lastStamina) = (health, stamina);
    }

    /// <summary>The dark fill of each bar covers the lost share of its bright back.</summary>
    void RefreshStatusBar(Transform bar)
    {
        bar.SetPose(Body.Head.PartTransform.DrawnPosition + Vector3.UnitY, GetForwardRotation());
        var hurt = 1 - health / maxHealth;
        Show(healthBarBack, healthBarFill, hurt, new Colour(hurt, 1 - hurt, 0));
        var tired = Math.Min(1 - stamina / maxStamina, 1);
        Show(staminaBarBack, staminaBarFill, tired, new Colour(tired, tired, 1 - tired));
        unconsciousBarFill.Amount = unconsciousTime / maxUnconsciousTime;
        (unconsciousBarFill.Colour, unconsciousBarBack.Colour) = (Colour.White, Colour.Black);

        static void Show(Image back, Image fill, float lost, Colour colour)
        {
            back.Colour = colour;
            fill.Amount = lost;
            fill.Colour = new Colour(colour.R / 3, colour.G / 3, colour.B / 3);
        }
    }
}
