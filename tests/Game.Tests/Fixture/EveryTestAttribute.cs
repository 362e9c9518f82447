using System.Reflection;
using Xunit.v3;

[assembly: Zemvora2.Tests.EveryTest]

namespace Zemvora2.Tests;

/// <summary>Holds every test, with a fixture or without, to two rules: it logs no error, and it leaves nothing to the next one.</summary>
sealed class EveryTestAttribute : BeforeAfterTestAttribute
{
    public override void After(MethodInfo methodUnderTest, IXunitTest test)
    {
        var complaint = LoggedErrors.TakeComplaint();
        if (!GameTest.IsInUse) // else its Dispose, which comes later, does it
            CleanSlate.Make();
        if (complaint is not null)
            Assert.Fail(complaint);
    }
}
