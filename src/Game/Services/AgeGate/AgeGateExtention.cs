using ServerStatics;
using Zemvora2;

namespace KzmAgeGate.Core;

/// <summary>The numbers of the table "age_gate"; what is none reads as 0.</summary>
public static class AgeGateExtention
{
    public static int ToInt(this AgeGate row) => row.value.ToInt();

    public static long ToLong(this AgeGate row) => row.value.ToLong();

    public static float ToFloat(this AgeGate row) => row.value.ToFloat();

    public static double ToDouble(this AgeGate row) => row.value.ToDouble();
}
