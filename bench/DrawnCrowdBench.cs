namespace Bench;

[Comparison("drawing a battle with 40 animated characters and 20 effects, in under 160 draw calls", needsDisplay: true)]
public class DrawnCrowdBench() : DrawnBench(new Crowd().World, maxCalls: 160);
