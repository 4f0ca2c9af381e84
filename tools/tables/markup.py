"""XML elements for the modules that write templates."""
from .common import attributes


def el(tag, /, *children, **values):
    """One element as text. Values that are None and children that are empty are left out."""
    values = {k: round(v, 3) if isinstance(v, float) else v for k, v in values.items() if v is not None}
    head = (tag + " " + attributes(values)).strip()
    inner = "\n".join(child for child in children if child)
    if not inner:
        return "<%s/>" % head
    if "\n" not in inner and len(head) + len(inner) < 130:
        return "<%s>%s</%s>" % (head, inner, tag)
    return "<%s>\n  %s\n</%s>" % (head, inner.replace("\n", "\n  "), tag)


def xyz(*numbers):
    return " ".join("%g" % (round(n, 3) + 0) for n in numbers)
