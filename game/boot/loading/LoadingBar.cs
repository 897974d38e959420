namespace KZ.UI.Utils;

/// <summary>Shows the progress of the start in steps and sub-steps, or a prompt to retry when something fails.</summary>
public sealed class LoadingBar : Component
{
    public Image? _imageBackground;

    /// <summary>Filled by the progress; without this image, <see cref="_targetScaler"/> is scaled instead.</summary>
    public Image? _imageFiller;

    public Transform? _targetScaler;
    public GameObject? _retryMessage;
    public bool _fillX = true, _fillY, _filleZ;

    /// <summary>Raised by every update that reaches the end.</summary>
    public readonly Bindable _onFinish = new();

    Vector3 _startScale;
    int _loadSteps = 1, _lastStep, _subStep, _totalSubSteps;
    Action? _retryAction;

    public int LoadSteps
    {
        get => _loadSteps;
        set
        {
            _loadSteps = value;
            Refresh();
        }
    }

    /// <summary>The number of sub-steps in the current step. A number that has been reached already completes the step.</summary>
    public int TotalSubSteps
    {
        get => _totalSubSteps;
        set
        {
            _totalSubSteps = value;
            UpdateSubLoad(_subStep);
        }
    }

    public float SubFraction => _totalSubSteps == 0 ? 0 : (float)_subStep / _totalSubSteps;

    public void IncreaseStep()
    {
        _lastStep++;
        _subStep = 0;
        Refresh();
    }

    /// <summary>Sets the number of completed steps.</summary>
    public void UpdateLoad(int step)
    {
        _lastStep = step;
        Refresh();
    }

    public void IncreaseSubStep()
    {
        if (++_subStep == _totalSubSteps) IncreaseStep();
        else Refresh();
    }

    public void UpdateSubLoad(int step)
    {
        _subStep = step;
        if (_subStep >= _totalSubSteps) IncreaseStep();
        else Refresh();
    }

    /// <summary>Shows a progress from 0 to 1.</summary>
    public void UpdateLoad(float amount)
    {
        amount = float.IsNaN(amount) ? 0 : Math.Min(amount, 1);
        if (_imageFiller != null) _imageFiller.Amount = amount;
        else if (_targetScaler == null) return;
        else _targetScaler.LocalScale = _startScale * new Vector3(_fillX ? amount : 1, _fillY ? amount : 1, _filleZ ? amount : 1);
        if (amount >= 1) _onFinish.Raise();
    }

    /// <summary>Shows the retry prompt until any button is pressed, and then runs an action. Ignored while the prompt is up.</summary>
    public void ActivateRetryUI(Action onRetry)
    {
        if (_retryAction is not null) return;
        _retryAction = onRetry;
        ShowPrompt(true);
        InputDevices.OnNextPress(_ => Retry());
    }

    /// <summary>Shows the retry prompt and waits until a button is pressed. One press ends every such wait.</summary>
    public IEnumerator<Wait> ActivateRetryUIAndWait()
    {
        var pending = true;
        if (_retryAction is null) ActivateRetryUI(Answered);
        else _retryAction += Answered;
        while (pending) yield return Wait.NextFrame;

        void Answered() => pending = false;
    }

    protected override void OnCreated()
    {
        if (_targetScaler == null) _targetScaler = Transform;
        _startScale = _targetScaler.LocalScale;
        UpdateLoad(0f);
        if (_retryMessage != null) _retryMessage.SetActive(false);
    }

    void Refresh() => UpdateLoad((SubFraction + _lastStep) / _loadSteps);

    void Retry()
    {
        if (this == null || _retryAction is not { } retry) return;
        ShowPrompt(false);
        _retryAction = null;
        SafeCall.Raise(retry);
    }

    void ShowPrompt(bool shown)
    {
        if (_imageBackground != null) _imageBackground.GameObject.SetActive(!shown);
        if (_imageFiller != null) _imageFiller.GameObject.SetActive(!shown);
        if (_retryMessage != null) _retryMessage.SetActive(shown);
    }
}
