// A process plays one game at a time: its scene and its clock are shared.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
