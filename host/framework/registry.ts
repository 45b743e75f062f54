/** Logs name a class as "[class TrayAddon]". */
export abstract class Component {
  static toString(): string {
    return `[class ${this.name}]`
  }
}

type Maker<Type extends object = object> = new () => Type

const made = new Map<Maker, object>()

/** The one instance of a class, made when it is first asked for. */
export function the<Type extends object>(Class: Maker<Type>): Type {
  if (!made.has(Class)) made.set(Class, new Class())
  return made.get(Class) as Type
}

/** Gives the one instance of each class by a name. */
export function registry<Makers extends Record<string, Maker>>(makers: Makers) {
  return <Name extends keyof Makers>(name: Name) => the(makers[name]) as InstanceType<Makers[Name]>
}
