/** Some frames of grey, 32 by 18 pixels: the smallest video that really plays. */
const webm = `
GkXfo59ChoEBQveBAULygQRC84EIQoKEd2VibUKHgQRChYECGFOAZwEAAAAAAAG3EU2bdLlNu4tTq4QVSalmU6yBbk
27i1OrhBZUrmtTrIGTTbuLU6uEH0O2dVOsgdRNu4xTq4QcU7trU6yCAaXsrgAAAAAAAAAAAAAAAAAAAAAAAAAAAAAA
AAAAAAAAAAAAAAAAAAAAAAAAAAAAAAAVSalmoCrXsYMPQkBEiYRDxwzNTYCGQ2hyb21lV0GGQ2hyb21lFlSua7yuut
eBAXPFhy6EAFl0LsuDgQFV7oEBhoVWX1ZQOOCdsIEguoESU8CBAVWwkFWxgQFVuYECVbqBDVW7gQEfQ7Z1AQAAAAAA
AMXngQCgzqGjgQAAADACAJ0BKiAAEgAFBwiFhYiZhIgbggAHkPPJwP7erAB1oaampO6BAaWfMAIAnQEqIAASAAqHCI
WFiJmEiDgCAAeQ88nA/uuuAKC5oZmBAKwA0QEAFBD8ABgAHlf0DAAPmAD+7jwAdaGYppbugQGlkbEBACoRwAAYABhY
L/QACHAA+4EAoLWhlYEBjgCxAQAUEOwAGAAYWC/0AAhwAHWhmKaW7oEBpZGxAQAqEcAAGAAYWC/0AAhwAPuBrBxTu2
uNu4uzgQC3hveBAfGB1A==
`

export function tinyVideo(): File {
  const bytes = Uint8Array.from(atob(webm), (letter) => letter.charCodeAt(0))
  return new File([bytes], 'clip.webm', { type: 'video/webm' })
}
