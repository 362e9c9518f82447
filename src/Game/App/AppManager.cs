namespace Zemvora2;

/// <summary>The two ways out of wherever the player is: back to the title, and out of the program.</summary>
public static class AppManager
{
    public static void Quit()
    {
        UserConfig.Instance.SaveCachedSetFile();
        App.Quit();
    }

    /// <summary>Nothing of the player stays, on its way or in memory: the next one may be another.</summary>
    public static void GotoTitleScene(bool isLogout)
    {
        if (isLogout)
            UserConfig.Instance.ClearUserAgreement();
        PopupManager.Instance.Clear();
        PopupManager.Instance.RemoveCamera();
        ServerRequestManager.Instance.Clear();
        ServerModel.Instance.Clear();
        SimpleLoading.Hide(true); // what it waited for will not come any more
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        KzmSceneManager.Instance.LoadScene(ESceneType.TitleScene);
    }
}
