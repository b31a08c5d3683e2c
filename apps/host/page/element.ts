type Child = Node | string | undefined | false;

export const get = <E extends HTMLElement>(selector: string) => document.querySelector<E>(selector) as E;

/** Makes an element. Texts become text nodes, so nothing that a member wrote is ever read as markup. */
export function element<Tag extends keyof HTMLElementTagNameMap>(
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]> = {},
  ...children: Child[]
): HTMLElementTagNameMap[Tag] {
  const made = Object.assign(document.createElement(tag), properties);
  made.append(...children.filter((child): child is Node | string => Boolean(child)));
  return made;
}
