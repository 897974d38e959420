namespace Toybox;

/// <summary>A request for an instance of a template that must be loaded first. It holds the template until it is released.</summary>
public sealed class InstanceRequest : IRequest
{
    readonly AssetRequest<Template> template;

    internal InstanceRequest(AssetRequest<Template> template, Transform? parent)
    {
        this.template = template;
        template.Completed += _ =>
        {
            // When the parent was destroyed meanwhile, nothing is made.
            if (template.Result is { } loaded && (parent is null || parent != null)) Result = loaded.Instantiate(parent: parent);
            Done = true;
        };
    }

    public bool Done { get; private set; }

    /// <summary>The progress from 0 to 1.</summary>
    public float Fraction => template.Fraction;

    /// <summary>The new object; null while it is not there, or when it could not be made.</summary>
    public GameObject? Result { get; private set; }

    /// <summary>Releases the template; the object stays.</summary>
    public void Release() => template.Release();
}
