/*
 * Kills a process that keeps saving two designs in turn to one path, and checks after each kill
 * that the file left behind can be read and is one of the two, whole. It goes on until both sizes
 * have turned up, for at least 20 kills and at most 200.
 */
using Korvex.Vantor.Data;
using Korvex.Vantor.Utilities.Serialization;

namespace Korvex.Vantor.Tests.Saving;

public sealed class KilledWhileSavingTests
{
    private const int Kills = 20;

    // On a busy machine the second design may not be saved within the usual number of kills.
    private const int MaxKills = 200;

    [Fact]
    public void The_next_start_finds_the_old_or_the_new_design_intact()
    {
        using var folder = new TemporaryFolder();
        var path = folder.File("design");
        var random = new Random(4);
        var found = new HashSet<int>();
        for (var kill = 0; kill < Kills || (found.Count < SavingVictim.Sizes.Count && kill < MaxKills); kill++)
        {
            File.Delete(path);
            using (var victim = SavingVictim.Start(path))
            {
                while (!File.Exists(path))
                {
                    // Without this the loop would never end if the process died before its first
                    // save.
                    Assert.False(victim.HasExited);
                    Thread.Sleep(1);
                }

                // The range of the delay grows with the kills, from 0 to 24 ms at first to 0 to 39
                // ms at kill = 20, so a slow machine gets more time to reach the second design.
                Thread.Sleep(random.Next(Math.Max(25, kill * 2)));
                victim.Kill();
                victim.WaitForExit();
            }

            Assert.True(SerializationUtils.TryDeserializeFromDisk<CoreDataModel>(path, out var design));
            var structures = design!.MapData.PersistentModel.StructurePersistentModel;
            Assert.Contains(structures.Structures.Count, SavingVictim.Sizes);
            Assert.Equal(structures.Structures.Count, structures.UserStructurePlacementOrder.Count);
            found.Add(structures.Structures.Count);
        }

        Assert.Equal(SavingVictim.Sizes.Count, found.Count);
    }
}
