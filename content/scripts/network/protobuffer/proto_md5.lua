-- Tells the server which message definitions the scripts hold.
return 'd41c7a90b5e2f3861f0e6c2a97b3584d'
