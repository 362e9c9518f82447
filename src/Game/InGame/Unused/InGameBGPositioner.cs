namespace Zemvora2;

/// <summary>Sizes the camera in steps by the screen's shape. The stage doesn't use it: see <see cref="GameManager.SetCamera"/>.</summary>
public sealed class InGameBGPositioner : Behaviour
{
    public void SetCameraOrthoSize()
    {
        Log.Info($"width : {Camera.Frame.X} height : {Camera.Frame.Y}");
        Camera
            .Main
            ?.HalfHeight = (Camera.Frame.Y / Camera.Frame.X) switch
            {
                >= GameInfo.RESOLUTION_9_18_RATIO => GameInfo.INGAME_CAMERA_ORTHO_SIZE_9_18,
                >= GameInfo.RESOLUTION_9_17_RATIO => GameInfo.INGAME_CAMERA_ORTHO_SIZE_9_17,
                _ => GameInfo.INGAME_CAMERA_ORTHO_SIZE,
            };
    }
}
