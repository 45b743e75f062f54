const greetings = [
  { from: 22, text: '夜深了要注意劳逸结合哦！' },
  { from: 18, text: '晚上好！' },
  { from: 14, text: '下午好！' },
  { from: 12, text: '中午好！' },
  { from: 6, text: '早上好！' },
]

/** The greeting for an hour of the day, from 0 to 23. */
export const greeting = (hour: number): string => (greetings.find(({ from }) => hour >= from) ?? greetings[0]).text
