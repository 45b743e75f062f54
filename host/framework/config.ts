import { app } from 'electron'
import { cloneDeep, get, set } from 'lodash-es'
import defaults from '../config/config.default'
import local from '../config/config.local'
import prod from '../config/config.prod'
import { homeDir } from './paths'

export type Config = ReturnType<typeof defaults>

/** What a dotted path such as "addons.autoUpdater" leads to. */
type At<Tree, Path extends string> = Path extends `${infer Key}.${infer Rest}`
  ? Key extends keyof Tree ? At<Tree[Key], Rest> : never
  : Path extends keyof Tree ? Tree[Path] : never

type Paths<Tree> = Tree extends unknown[] ? never : Tree extends object
  ? { [Key in keyof Tree & string]: Key | `${Key}.${Paths<Tree[Key]>}` }[keyof Tree & string]
  : never

const overrides: Record<string, () => Partial<Config>> = { local, prod }

/** Which settings replace the default ones. A packaged client takes those of "prod" without being told. */
export const environment = app.commandLine.getSwitchValue('env') || (app.isPackaged ? 'prod' : '')
export const hotReload = app.commandLine.getSwitchValue('hot-reload') === '1'
export const unknownEnvironment = environment !== '' && !Object.hasOwn(overrides, environment)

const tree: Config = {
  ...defaults({ baseDir: import.meta.dirname, home: homeDir() }),
  ...(Object.hasOwn(overrides, environment) ? overrides[environment]() : {}),
}

/** The settings of this run. An add-on may change them. */
export const config = {
  get: <Path extends Paths<Config>>(path: Path): At<Config, Path> => cloneDeep(get(tree, path)) as At<Config, Path>,
  set: <Path extends Paths<Config>>(path: Path, value: At<Config, Path>): void => void set(tree, path, value),
}
