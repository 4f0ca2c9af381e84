"""One module for each feature; tools/make_tables.py calls the make() of each that has one."""
