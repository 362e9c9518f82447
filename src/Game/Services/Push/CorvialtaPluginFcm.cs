namespace KzmFcm;

/// <summary>The native side of the push plug-in. It answers as texts to <see cref="CorvialtaFcmHandler"/>.</summary>
public abstract class CorvialtaPluginFcm
{
    public void request(KzmAndroidFcmCall call) => sendMessageToNative(call.getParamString());

    protected abstract void sendMessageToNative(string request);
}
