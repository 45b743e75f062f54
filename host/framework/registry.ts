/** Logs name a class as "[class TrayAddon]". */
export abstract class Component {
  static toString(): string {
    return `[class ${this.name}]`
  }
}

/** One instance for each name, made when it is first asked for. */
export function registry<Makers extends Record<string, new () => object>>(makers: Makers) {
  const made = new Map<keyof Makers, object>()
  return <Name extends keyof Makers>(name: Name): InstanceType<Makers[Name]> => {
    if (!made.has(name)) made.set(name, new makers[name]())
    return made.get(name) as InstanceType<Makers[Name]>
  }
}
