namespace Toybox;

/// <summary>An object on its way: its template is loaded, then it is made. It holds the template until it is released.</summary>
public sealed class InstanceRequest : IRequest
{
    readonly AssetRequest<Template> template;

    internal InstanceRequest(AssetRequest<Template> template, Transform? parent)
    {
        this.template = template;
        template.Completed += _ =>
        {
            // A parent that has gone meanwhile takes its child along.
            if (template.Result is { } loaded && (parent is null || parent != null)) Result = loaded.Instantiate(parent: parent);
            Done = true;
        };
    }

    public bool Done { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float Fraction => template.Fraction;

    /// <summary>The new object; null while it is not there, or when it could not be made.</summary>
    public GameObject? Result { get; private set; }

    /// <summary>Gives the template back; the object stays.</summary>
    public void Release() => template.Release();
}
