using Zemvora2.ClientDatas;

namespace KZMGameEventMachine;

/// <summary>A machine that shows a note after a stage, which goes by itself. Several follow each other. All times are seconds.</summary>
public interface IndicatorComponent
{
    float ExposureTime { get; }
    float HideTime { get; }

    /// <summary>How long it waits for those before it.</summary>
    float StanbyTime { get; set; }

    bool CheckNeedIndicator(Stage stage);

    void ShowIndicator();
}
