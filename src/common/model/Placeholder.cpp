// The floor needs one source until the first model arrives.
