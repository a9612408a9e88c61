// Runs before anything is drawn: whoever chose a theme must not see the system's flash up first.
if (localStorage.theme) document.documentElement.dataset.theme = localStorage.theme
