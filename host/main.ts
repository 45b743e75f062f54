import { Index } from './index'

// Not awaited: the desktop shell reports itself ready only after this module has been evaluated.
void new Index().start()
