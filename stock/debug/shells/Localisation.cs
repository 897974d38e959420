using KZ.Input;

namespace KZ.DebugTools.Localisation;

// The settings of a tool that shows each text where it is used. None of this acts.

/// <summary>Would step a dropdown with left and right.</summary>
public sealed class LeftRightDropdownSelector : Component, ITakesMove
{
    public Dropdown? _dropdown;

    public void OnMove(MoveEvent e) { }
}

/// <summary>Would follow the camera.</summary>
public sealed class LocalisationCameraTracker : Component
{
    public Camera? m_camera;

    public Camera? camera => null;
}

/// <summary>Where and how one text is shown.</summary>
public sealed class LocalisationStringContext
{
    [Flags]
    public enum DisplayPlatform { None = 0, PS4 = 1, Xbox = 2, PC = 4, Mac = 8, Linux = 16, Oculus = 32, All = -1 }

    public sealed class DisplayMode
    {
        public Action<string>? _displayMessage;
        public Action? _clearMessage;
        public string? _description, _name;
    }

    public DisplayMode[] _displayModes = [];
    public bool used;
    public string message = "", description = "";
    public int displayModeIndex, sort;
    public DisplayPlatform displayPlatform;
}

/// <summary>The contexts of all texts.</summary>
public sealed class LocalisationStringContextSet : Asset
{
    public string _testSceneName = "";
    public LocalisationTesting? localisationTesting;
    public bool _hideUnused;
    public List<LocalisationStringContext> contexts = [];

    public List<LocalisationStringContext>? GetAllUsedContexts() => null;

    public bool FindContext(string key, out int index)
    {
        index = 0;
        return false;
    }
}

/// <summary>Would open each kind of dialog.</summary>
public sealed class LocalisationTesting : Component
{
    public const int MODAL_TYPE_DISCONNECTED = 1;

    public ModalManager? modelManager, _manager;
    public Transform? _modelParent;
    public ControlGroup? _modelBackgroundFaderGroup;
    public Template? _messageWindow, _questionWindow, _remapWindow;

    public ModalManager? Manager => null;

    public void TestPlatformFailed() { }
    public void TestCreateDisconnectModal() { }
    public void TestNotificationTicker() { }
    public void TestRemapOpenModal() { }
    public void TestShowSystemMessageOK() { }
    public void TestShowSystemMessageYesNo() { }
}
