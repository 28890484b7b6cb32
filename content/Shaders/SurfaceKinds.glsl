// The surface ids of the town's models, as written by the model maker.

const int MATTE = 0;
const int GRASS = 1;        // details: distance to the water, distance to the lawn
const int LEAVES = 2;
const int WATER = 3;        // details: distance to the bank, negative inside
const int GLASS = 4;        // details: light, height within the pane
const int ASPHALT = 5;      // details: nothing, distance to the middle of the road
const int PAVING = 6;
const int ROOF = 7;
const int WOOD = 8;
const int METAL = 9;
const int GLOW = 11;        // details: emission by day
const int SOIL = 12;
const int BLADE = 13;
const int FALL = 16;        // details: metres fallen, metres across
