// A browser does not swipe pages away, and is spared the code for it.
export {};
