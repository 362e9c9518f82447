/*
 * Pauses a stage and offers sound switches, restart and exit. PrevOpen sets the switches from the
 * user's settings, and a toggle writes its setting back and mutes or unmutes the sound. Restart
 * and exit are not carried out here but handed with the game manager to PopupGameExit, which asks
 * first.
 */
namespace Zemvora2;

/// <summary>Stops a stage: sound switches, go on, start over, leave.</summary>
public sealed partial class PopupGamePause : KzmPopup
{
    /// <summary>None in the gallery, where there is no stage to leave.</summary>
    GameManager? _gameManager;

    public void SetInfo(GameManager gameManager) => _gameManager = gameManager;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        TOG_BGM.SetSilently(IsOn(UserConfig.KEY_BGM));
        TOG_SFX.SetSilently(IsOn(UserConfig.KEY_SFX));
        SoundManager.Instance.Play("game_pause", "ui");
    }

    /// <summary>
    /// A setting that was never stored counts as on.
    /// </summary>
    static bool IsOn(string key) => !UserConfig.Instance.HasKey<bool>(key) || UserConfig.Instance.GetKey<bool>(key);

    public override void OnToggleEvent(Toggle toggle)
    {
        if (toggle == TOG_BGM)
            OnBGM(toggle.IsOn);
        else if (toggle == TOG_SFX)
            OnSFX(toggle.IsOn);
    }

    static void OnBGM(bool isOn)
    {
        // The setting says "on" while the sound manager wants "mute", hence the negation.
        if (Store(UserConfig.KEY_BGM, isOn))
            SoundManager.Instance.SetMuteBGM(!isOn, saveToLocal: true);
    }

    static void OnSFX(bool isOn)
    {
        if (Store(UserConfig.KEY_SFX, isOn))
            SoundManager.Instance.SetMuteSFX(!isOn, saveToLocal: true);
    }

    /// <summary>False when the switch stood so already.</summary>
    static bool Store(string key, bool isOn)
    {
        // Compared with the effective value: with no key stored, switching on writes nothing,
        // while switching off stores false.
        if (isOn == IsOn(key))
            return false;
        UserConfig.Instance.SetKey(key, isOn);
        Log.Info($"Mute {key} : {!isOn}");
        return true;
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnContinue || button == BTN_btnClose)
            Close();
        else if (button == BTN_btnRestart)
            Leave(PopupGameExit.EState.RESTART);
        else if (button == BTN_btnExit)
            Leave(PopupGameExit.EState.EXIT);
    }

    void Leave(PopupGameExit.EState state)
    {
        // This popup does not close itself before the question is shown.
        if (_gameManager is { } manager)
            PopupManager.Instance.Show<PopupGameExit>(popup => popup.SetInfo(state, manager));
        else
            Close();
    }
}
