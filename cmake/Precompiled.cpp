// Exists so that headers are compiled ahead once, for every layer.
