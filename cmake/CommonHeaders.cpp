// Exists so that the common headers are compiled ahead once, for every layer.
